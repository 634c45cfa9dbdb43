// Invites players to the guild: those that the server proposes, or others found by name.
#pragma once
#include <optional>

#include "core/time/Time.h"
#include "ui/controls/Controls.h"
#include "ui/player/GUI_UserSearchPopup.h"

namespace game {
namespace proto {
struct GS_GUILD_RECOMMEND_USER_ACK;
}

class GUI_GuildInvitePopup final : public PopupDisplay {
public:
    class Block final : public GUI_UserSearchPopup::Block {
    public:
        Bound<Label> lbl_Level{"lbl_Level"};
        Bound<SceneObject> go_Select{"go_Select"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const FoundUser& user) override;
    };
    struct Page {
        Bound<UISheet> sheetUsers{"sheetUsers"};
    };
    Tabs tabs{"btn_Tab", "go_Page", 2};  // players proposed, players found
    BoundGroups<Page> pages{"go_Page", 2};
    Bound<Input> input_Search{"go_Page1/input_Search"};
    Bound<Button> btn_Search{"go_Page1/btn_Search"};
    Bound<UIButtonEx> btn_Invite{"btn_Invite"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    UISheet& Shown() const { return *pages[static_cast<std::size_t>(tabs.Selected())].sheetUsers; }
    void ShowUsers(UISheet& sheet, const proto::List<proto::INFO_USER>& users);
    void ShowInvite();
    void AskForPlayers();  // whom the server proposes
    void OnTab(int) { ShowInvite(); }
    void OnChosen(FoundUser&) { ShowInvite(); }
    void OnClickSearch();
    void Search();
    void OnClickInvite();
    void OnProposed(const proto::GS_GUILD_RECOMMEND_USER_ACK& answer);
    void OnFound(const proto::GS_USER_FIND_NAME_NEW_ACK* answer, const IPACKET_ERROR* error);

    std::string m_wanted;             // the name that the server is looking for
    std::optional<TimeSpan> m_asked;  // game time of the last proposals
};

}  // namespace game
