// Shows another player's commander, with buttons to write to him, to block him, and to do what the guild allows.
// Util::OpenCommanderDetailInfo opens it, or GUI_CommanderPopup for the player's own commander.
#pragma once
#include "ui/messages/MessageBox.h"
#include "ui/player/CommanderCard.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct DATA_BASE_INFO_FIELD_OBJECT;
struct IPACKET_ERROR;
struct UI_INFO_TARGETUSER_DATA;
namespace proto {
struct GS_GUILD_BASE_INFO_ACK;
struct GS_USER_COMMANDER_INFO_ACK;
}  // namespace proto

class GUI_CommanderInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t userID = 0;
        std::int64_t chatID = 0;  // the message that led here; 0 for none
    };
    struct Action {
        const char* textKey;
        bool isRude;
        bool (GUI_CommanderInfoPopup::*isOffered)() const;
        void (GUI_CommanderInfoPopup::*run)();
    };
    class ActionBlock : public UISheetBlock<const Action*> {
    public:
        Bound<UIButtonEx> btn{"btn"};
        Bound<Label> lbl_Name{"btn/lbl_Name"};
        Bound<SceneObject> go_GreenImage{"btn/go_GreenImage"}, go_RedImage{"btn/go_RedImage"};

    protected:
        void OnInitialized() override { m_interactionButtons = {btn}; }
        void OnUpdatedBlock(const Action* const& action) override;
    };

    Bound<UIButtonEx> m_BtnClose{"m_BtnClose"};
    Bound<SceneObject> goLoaded{"goLoaded"}, goLoading{"goLoading"};
    BoundGroup<CommanderCard> card{"goLoaded/card"};
    Bound<UIButtonEx> m_btnGuild{"goLoaded/m_btnGuild"};
    Bound<UISheet> m_sheetButtons{"goLoaded/m_sheetButtons"};
    Bound<Sprite> m_SprWindow{"m_SprWindow"};
    Bound<Label> m_lblMessage{"goLoading/m_lblMessage"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void AskForCommander();
    void Begin();
    static const Action kActions[];
    void ShowActions();
    void OnTab(int) {}
    void OnLoaded(const UI_INFO_TARGETUSER_DATA& loaded);
    void OnFieldObjects(const DATA_BASE_INFO_FIELD_OBJECT& changes);
    void OnRefused(const proto::GS_USER_COMMANDER_INFO_ACK* answer, const IPACKET_ERROR* error);
    void OnAction(const Action*& action);

    bool IsBlocked() const;
    bool IsNotBlocked() const { return !IsBlocked(); }
    bool IsOfOwnGuild() const;
    bool CanInvite() const;
    bool CanChangeMaster() const;
    bool CanRaise() const { return CanChangeRank(1); }
    bool CanLower() const { return CanChangeRank(-1); }
    bool CanChangeRank(int steps) const;
    bool CanExclude() const;
    bool CanKick() const;
    std::int64_t Room() const;  // chat room of the message that led here, if it belongs to the player; else 0

    void Chat();
    void Write();
    void Invite();
    void AskToChangeMaster();
    void OnMasterConfirmed(const MessageBox::Feedback& answer);
    void Raise() { ChangeRank(1); }
    void Lower() { ChangeRank(-1); }
    void ChangeRank(int steps);
    void AskToExclude();
    void OnExclusionConfirmed(const MessageBox::Feedback& answer);
    void Unblock();
    void Block();
    void Kick();
    void OnClickGuild();
    void OnGuild(const proto::GS_GUILD_BASE_INFO_ACK& answer);

    PARAM m_param;
    std::shared_ptr<const CommanderShowObj> m_commander;  // null until the server has answered
    bool m_isWayBack = false;
};

}  // namespace game
