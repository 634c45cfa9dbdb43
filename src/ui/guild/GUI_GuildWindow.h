// The window of the player's guild: its state, its events, its members, and what the player may manage. Its buttons
// lead to all other windows of the guild; each button is a line in the table of the .cpp.
#pragma once
#include <span>

#include "model/guild/GuildBaseInfo.h"
#include "ui/controls/Controls.h"
#include "ui/guild/GuildCard.h"
#include "ui/guild/GuildLogInfo.h"
#include "ui/guild/GuildMemberSheet.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {
namespace proto {
struct GS_GUILD_BASE_INFO_ACK;
}
struct UI_GUILD_CELEBRATE_POPUP;

class GUI_GuildWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    enum class Selector { GuildInfo, GuildEvent, GuildMember, GuildManage };
    struct PARAM {
        Selector selector = Selector::GuildInfo;
    };
    struct Way {  // a button with the number of new things behind it
        Bound<UIButtonEx> button{""};
        Bound<SceneObject> go_New{"go_New"};
        Bound<Label> lbl_New{"go_New/lbl_New"};
    };

    Tabs tabs{"btn_Tab", "go_Page", 4};
    BoundGroups<Way> tabMarks{"btn_Tab", 4};

    BoundGroup<GuildCard> guild{"go_Page0/guild"};
    Bound<Label> lbl_Level{"go_Page0/lbl_Level"}, lbl_Exp{"go_Page0/lbl_Exp"}, lbl_Notice{"go_Page0/lbl_Notice"};
    Bound<ProgressBar> prog_Exp{"go_Page0/prog_Exp"};
    BoundGroup<GuildLogInfo> logInfo{"go_Page0/logInfo"};
    Bound<UISheet> sheetAlliance{"go_Page0/sheetAlliance"};  // the parent guild, then the child guilds
    BoundGroup<Way> btn_Notice{"go_Page0/btn_Notice"}, btn_Building{"go_Page0/btn_Building"},
        btn_Research{"go_Page0/btn_Research"}, btn_Support{"go_Page0/btn_Support"},
        btn_MemberBattle{"go_Page0/btn_MemberBattle"}, btn_City{"go_Page0/btn_City"}, btn_Gift{"go_Page0/btn_Gift"},
        btn_Attend{"go_Page0/btn_Attend"}, btn_Alliance{"go_Page0/btn_Alliance"},
        btn_Statistics{"go_Page0/btn_Statistics"}, btn_AlliancePlaces{"go_Page0/btn_AlliancePlaces"},
        btn_Market{"go_Page0/btn_Market"};

    BoundGroup<Way> btn_Festival{"go_Page1/btn_Festival"}, btn_InvaderDefense{"go_Page1/btn_InvaderDefense"},
        btn_Raid{"go_Page1/btn_Raid"}, btn_SiegeWar{"go_Page1/btn_SiegeWar"};

    GuildMemberSheet members{"go_Page2/sheetMembers"};
    BoundGroup<Way> btn_Permissions{"go_Page2/btn_Permissions"};  // what each rank may do

    BoundGroup<Way> btn_JoinList{"go_Page3/btn_JoinList"}, btn_Invite{"go_Page3/btn_Invite"},
        btn_Mail{"go_Page3/btn_Mail"}, btn_Preferences{"go_Page3/btn_Preferences"}, btn_Mark{"go_Page3/btn_Mark"},
        btn_Leave{"go_Page3/btn_Leave"}, btn_Dismiss{"go_Page3/btn_Dismiss"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void AskForMembers();
    struct Entry;
    static std::span<const Entry> Entries();
    void OnClickEntry(int index);

    void ChooseTab();
    void OnTab(int tab);
    void LeaveEvents();
    Routine OfferToMove();
    void ShowGuild();
    void ShowMembers();
    void PassTime();
    void ShowNews();
    void ShowAlliance();
    void ShowWays();
    void OnMember(GuildMemberRow& member);
    void OnClickRole(GuildMemberRow& member, int button);
    void OnAllied(GuildBaseInfoObj::AllianceData& guild);
    void OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer);
    void OnCelebrate(const UI_GUILD_CELEBRATE_POPUP& news);
    void OnClickLog() { LeaveFor("GUI_GuildLogWindow", m_param); }

    void OnClickAlliancePlaces();
    void OnClickMail();
    void OnClickLeave();
    void OnClickDismiss();
    void AskToLeave(std::string_view textKey, void (GUI_GuildWindow::*yes)());
    void Leave();
    void Dismiss();

    PARAM m_param;
    bool m_seesEvents = false;  // the tab of events is open
};

}  // namespace game
