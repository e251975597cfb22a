#include "Project/Popup/Common/ConfirmPrice.h"

#include "Project/Data/Current.h"
#include "Project/Data/DM.h"
#include "Project/Data/UserInfoData.h"
#include "Project/Global/GL.h"
#include "Project/Global/Managers/LocalString/Words.h"
#include "Project/Global/Reply.h"

bool CheckDiamonds(int64_t price)
{
    const bool canPay = User().m_DiamondCount >= price;
    if (!canPay)
        GL::Inst().ShowLackDiamondConfirmPopup();
    return canPay;
}

void ConfirmPrice(DisplayText title, GLEnum::MessageStringType message, Price price, Handler<int64_t> onPaid)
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
