#include "Project/Popup/Common/ConfirmPrice.h"

#include "Project/Popup/Screen.h"

bool CheckDiamonds(int64_t price)
{
    const bool canPay = User().m_DiamondCount >= price;
    if (!canPay)
        GL::Inst().ShowLackDiamondConfirmPopup();
    return canPay;
}

void ConfirmPrice(DisplayText title, Message message, Price price, Handler<int64_t> onPaid)
{
    ConfirmPrice(std::move(title), Words(message, price()), price, std::move(onPaid));
}

void ConfirmPrice(DisplayText title, DisplayText message, Price price, Handler<int64_t> onPaid)
{
    const auto pay = [price, onPaid]
    {
        if (const int64_t due = price(); CheckDiamonds(due))
            onPaid(due);
    };
    Confirm(std::move(title), std::move(message), {onPaid.Owner(), pay});
}
