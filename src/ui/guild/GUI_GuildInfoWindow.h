// Shows a guild other than the player's: its description, its members and its alliance. He can join it here.
#pragma once
#include <map>

#include "model/guild/GuildBaseInfo.h"
#include "ui/controls/Controls.h"
#include "ui/guild/GuildCard.h"
#include "ui/guild/GuildMemberSheet.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {
namespace proto {
struct GS_GUILD_APPLY_ACK;
struct GS_GUILD_BASE_INFO_ACK;
struct GS_GUILD_MEMBER_ACK;
}  // namespace proto
struct DATA_BASE_INFO_GUILD_ALLIANCE_SEARCH_LIST;
struct DATA_BASE_INFO_GUILD_NEW_SET;

class GUI_GuildInfoWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        PARAM() = default;
        explicit PARAM(const proto::INFO_GUILD_BASE& record);
        GuildBaseInfoObj guild;
        std::map<EnumGuildMemberRank, std::string> rankNames;  // only ranks that the guild has renamed
        std::map<std::uint64_t, std::uint64_t> roles;          // kinds in COMMON_ROLE_INFO, by the holder's user id
    };

    BoundGroup<GuildCard> guild{"guild"};
    Tabs tabs{"btn_Tab", "go_Page", 3};  // the guild, its members, its alliance
    Bound<Label> lbl_Desc{"go_Page0/lbl_Desc"}, lbl_Master{"go_Page0/lbl_Master"};
    Bound<Label> lbl_JoinLevel{"go_Page0/lbl_JoinLevel"}, lbl_JoinPower{"go_Page0/lbl_JoinPower"};
    Bound<UIButtonEx> btn_Chat{"go_Page0/btn_Chat"}, btn_Join{"btn_Join"};
    Bound<UIButtonEx> btn_Alliance{"btn_Alliance"};                  // to the map of alliances
    Bound<UIButtonEx> btn_InviteToAlliance{"btn_InviteToAlliance"};  // to a place below the player's guild
    GuildMemberSheet members{"go_Page1/sheetMembers"};
    Bound<UISheet> sheetAlliance{"go_Page2/sheetAlliance"};  // the other guilds of the alliance

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void AskForPage();
    void Begin();
    void ShowAll();
    void OnTab(int) { AskForPage(); }
    void OnClickJoin();
    void OnClickChat();
    void OnAlliance(const DATA_BASE_INFO_GUILD_ALLIANCE_SEARCH_LIST& found);
    void OnAllied(GuildBaseInfoObj::AllianceData& guild);
    void OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer);
    void OnClickAlliance();
    void OnClickInviteToAlliance();
    void InviteToAlliance(ObjID guild);
    void OnMember(GuildMemberRow& member);
    void OnMembers(const proto::GS_GUILD_MEMBER_ACK& answer);
    void OnJoined(const DATA_BASE_INFO_GUILD_NEW_SET& joined);

    PARAM m_param;
    ObjID m_next;  // the allied guild that the player has tapped
};

// For windows that ask for a guild with GS_GUILD_BASE_INFO_REQ: opens the guild in place of `asker`, and the back
// button leads back to it.
void GoToGuild(const proto::GS_GUILD_BASE_INFO_ACK& answer, GUIDisplay& asker, const Param& wayBack = {});

}  // namespace game
