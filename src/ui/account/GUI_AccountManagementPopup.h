// The player's account: its commander, and the logins that lead to it. Here the player links another login, goes on
// with another commander, logs out, or leaves the game for good.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/slots/GUI_RankSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct UI_MISSION_REWARD_RECEIVE;

class GUI_AccountManagementPopup final : public PopupDisplay {
public:
    static constexpr int kLogins = 4;  // the publisher's own, Google, Facebook, Apple
    Bound<Sprite> m_sprImage{"m_sprImage"}, sprLevelUIBG{"sprLevelUIBG"};
    Bound<CustomPortrait> m_customPortrait{"m_customPortrait"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
    Bound<Label> m_lblName{"m_lblName"}, m_lblInfo{"m_lblInfo"}, lblLevelUI{"lblLevelUI"};
    Bound<Label> m_lblUserID{"m_lblUserID"}, m_lblMemberNum{"m_lblMemberNum"}, m_lblAccountLink{"m_lblAccountLink"};
    BoundList<Label> m_lblLink{"m_lblLink", kLogins};
    Bound<UIButtonEx> m_btnChangeAccount{"m_btnChangeAccount"}, m_btnLinkAccount{"m_btnLinkAccount"},
        m_btnLinkAccount_02{"m_btnLinkAccount_02"}, m_btnNewGame{"m_btnNewGame"}, m_btnLogout{"m_btnLogout"},
        m_btnWithdraw{"m_btnWithdraw"}, m_btnAccountIdCopy{"m_btnAccountIdCopy"}, m_btnUserNoCopy{"m_btnUserNoCopy"},
        m_btnAccountLinkReward{"m_btnAccountLinkReward"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void ShowLinks();
    void OnClick_ChangeAccount();
    void OnClick_LinkAccount();
    void OnClick_LinkAccountReward();
    void OnRewarded(const UI_MISSION_REWARD_RECEIVE& rewarded);
    void OnClick_ChangeLogin();
    void OnClick_Logout();
    void OnClick_Withdraw();
    void OnClick_AccountIdCopy();
    void OnClick_UserNoCopy();
    static Routine LogIn();
};

}  // namespace game
