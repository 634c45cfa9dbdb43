// Lists the members of a guild, the player's or another one, under the names of their ranks.
//     GuildMemberSheet members{"sheetMembers"};
//     BindSheetEvent(members.sheet, eSheetEvent::ItemClicked, &GUI_X::OnMember);  // with a GuildMemberRow&
//     members.Show(all, &MyGuild::GetRankName);
#pragma once
#include <functional>

#include "core/EnumsFwd.h"
#include "core/Ptr.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {
struct GuildMemberObj;

struct GuildRankRow {
    EnumGuildMemberRank rank{};
    std::string name;
    int online = 0, count = 0;
};
struct GuildMemberRow {
    std::uint64_t userID = 0;
    std::string name;
    std::uint64_t imageID = 0;  // of the member's portrait
    std::int32_t level = 0, commanderRank = 0;
    std::int64_t battlePower = 0;
    std::int64_t lastLogout = 0;  // seconds since 1970; 0: the member is online
    std::string role;
    bool canHaveRole = false;  // the player may give the member another role
};

class GuildRankBlock final : public UISheetBlock<GuildRankRow> {
public:
    static constexpr const char* OBJECTID = "sheetblock_Rank";
    Bound<Label> lbl_RankName{"lbl_RankName"}, lbl_Count{"lbl_Count"};

protected:
    void OnUpdatedBlock(const GuildRankRow& rank) override;
};
class GuildMemberBlock final : public UISheetBlock<GuildMemberRow> {
public:
    Bound<Sprite> spr_Portrait{"spr_Portrait"};
    Bound<CustomPortrait> customPortrait{"customPortrait"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
    Bound<Label> lbl_Name{"lbl_Name"}, lbl_Level{"lbl_Level"}, lbl_BattlePower{"lbl_BattlePower"};
    Bound<Label> lbl_LastLogout{"lbl_LastLogout"}, lbl_Role{"lbl_Role"};
    Bound<Button> btn_Role{"btn_Role"};

protected:
    void OnInitialized() override { NotifyOnClick(btn_Role); }
    void OnUpdatedBlock(const GuildMemberRow& member) override;
};

struct ShownRoles {                                              // the members' roles
    std::function<std::uint64_t(std::uint64_t userID)> of = {};  // a row of COMMON_ROLE_INFO; 0: none
    bool areGiven = false;                                       // the player may change them
};

class GuildMemberSheet {
public:
    explicit GuildMemberSheet(const char* name) : sheet(name) {}
    void Show(std::vector<Ptr<const GuildMemberObj>> members,
              const std::function<std::string(EnumGuildMemberRank)>& rankName, const ShownRoles& roles = {});
    Bound<UISheet> sheet;
};

}  // namespace game
