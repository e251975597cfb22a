#include "LocalServer/Acts/Works.h"

#include "LocalServer/Acts/Wealth.h"
#include "LocalServer/Formulas/Economy.h"
#include "LocalServer/Realm/Settling.h"

#include <cmath>

namespace LocalServer
{
namespace
{
bool Hasten(const Seat& seat, Task& work, int64_t price, int64_t secondsSaved)
{
    if (!PayDiamonds(seat, std::max<int64_t>(price, 0)))
        return false;
    work.Seconds -= secondsSaved;
    Settle(seat);
    return true;
}
} // namespace

bool FinishWork(const Seat& seat, Task& work, int64_t discount)
{
    const int64_t left = work.SecondsLeft(seat.now);
    return Hasten(seat, work, SkippingPrice(seat.book, Wait::Task, left) - discount, left);
}

bool ShortenWork(const Seat& seat, Task& work)
{
    const double saved = double(work.SecondsLeft(seat.now)) * seat.book.manage.GetFloat("TaskSecondsRedRate");
    return Hasten(seat, work, seat.book.manage.GetInt("TaskSecondsRedDiaCount"), int64_t(std::ceil(saved)));
}
} // namespace LocalServer
