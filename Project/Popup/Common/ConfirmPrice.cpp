#include "Project/Popup/Common/ConfirmPrice.h"

#include "Project/Popup/Screen.h"

PriceText::PriceText(Message message)
    : function([message](int64_t price) { return Words(message, StringUtil::GetCountString(price)); })
{
}

PriceText::PriceText(std::string text) : function([text](int64_t) { return text; }) {}

bool CheckDiamonds(int64_t price)
{
    const bool canPay = User().m_DiamondCount >= price;
    if (!canPay)
        GL::Inst().ShowLackDiamondConfirmPopup();
    return canPay;
}

void ConfirmPrice(DisplayText title, PriceText question, Price price, Handler<int64_t> onPaid)
{
    const int64_t asked = price();
    const auto pay = [=]
    {
        if (const int64_t due = price(); due > asked)
            ConfirmPrice(title, question, price, onPaid);
        else if (CheckDiamonds(due))
            onPaid(due);
    };
    Confirm(std::move(title), question(asked), {onPaid.Owner(), pay});
}

void ConfirmSkip(DisplayText title, PriceText question, WaitKind wait, std::function<int64_t()> secondsLeft,
                 Handler<int64_t> onPaid)
{
    const auto price = [=] { return UserInfoData::GetDiaCount(wait, secondsLeft()); };
    const auto pay = [=](int64_t due)
    {
        if (secondsLeft() > 0)
            onPaid(due);
    };
    ConfirmPrice(std::move(title), std::move(question), price, {onPaid.Owner(), pay});
}
