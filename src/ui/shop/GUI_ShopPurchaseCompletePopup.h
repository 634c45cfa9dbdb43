// Shows the contents of the mails that a purchase has brought; one tap takes all of them. A purchase that completes
// meanwhile is added.
#pragma once
#include "core/EnumsFwd.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct MailObj;

class GUI_ShopPurchaseCompletePopup final : public PopupDisplay {
public:
    struct PARAM {
        std::vector<std::int64_t> MailIDs;
        ProductType nProductType{};
        std::string szProductID;
    };

    Bound<Label> Label_Title{"Label_Title"}, Label_PurchaseNotice{"Label_PurchaseNotice"};
    Bound<UISheet> sheet_List{"sheet_List"};
    Bound<Button> Button_Receive{"Button_Receive"}, Button_Close{"Button_Close"};
    Bound<Label> Label_Receive{"Button_Receive/Label_Receive"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void AddMails();
    void ShowRewards();
    std::vector<Ptr<const MailObj>> Mails() const;
    std::vector<ObjID> Rewards() const;
    void AskForMails();
    void CloseIfTaken();
    void OnClickReceive();
    void OnReceived();

    PARAM m_param;  // of the last purchase
    std::vector<std::int64_t> m_mailIDs;
    bool m_isPaidWithMoney = false;
};

}  // namespace game
