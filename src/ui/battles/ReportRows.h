// The rows of reports on battles and scouts: players, their squads two by two, and their buffs.
//     sheet->AddItem<ReportPlayerBlock>(PlayerOf(member, report.attackerLeader));
//     std::vector<ReportRow> rows{PlayerOf(member)};
//     std::ranges::copy(InPairs(SquadsOf(member)), std::back_inserter(rows));  // or member.buffList
//     ShowReport(*sheet, std::move(rows));
#pragma once
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "model/heroes/HeroUse.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/slots/GUI_RankSlot.h"
#include "ui/slots/GUI_UnitSlot.h"

namespace game {
struct BattleLeaderMailData;
struct BattleUserMailData;
struct ScoutMemberMailData;

struct ReportPlayer {
    ObjID id;
    std::string name;  // with the guild
    std::int32_t level = 0;
    std::uint64_t imageID = 0;
    std::int64_t rank = 0;
    std::string power;
    bool isRed = false;                 // the level stands on a red plate
    std::optional<bool> isFolded = {};  // whether the player's squads or buffs are hidden; unset: they can't be folded
};
class ReportPlayerBlock final : public UISheetBlock<ReportPlayer> {
public:
    static constexpr const char* OBJECTID = "block_user";
    Bound<Sprite> spr_userIcon{"spr_userIcon"}, spr_userLevelBG{"spr_userLevelBG"};
    Bound<CustomPortrait> customPortrait_userIcon{"customPortrait_userIcon"};
    Bound<Label> lbl_userTitle{"lbl_userTitle"}, lbl_userLevel{"lbl_userLevel"}, lbl_power{"lbl_power"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};
    Bound<SceneObject> go_Folded{"go_Folded"}, go_Unfolded{"go_Unfolded"};

protected:
    void OnUpdatedBlock(const ReportPlayer& player) override;
};

struct ReportSquad {
    struct Unit {
        ObjID id;
        std::int64_t count = 0, enhanced = 0;
    };
    std::optional<ShownHero> hero;
    HeroUseStateData heroState = {};
    std::vector<Unit> units = {};
    std::string count = {};   // units lost and left
    std::string losses = {};  // explains the losses when `count` is touched; empty: no explanation
};
struct ReportSquads {
    std::vector<ReportSquad> squads;  // one or two
    int explained = -1;               // the squad whose losses are explained; -1: none
};
class ReportSquadsBlock final : public UISheetBlock<ReportSquads> {
public:
    static constexpr const char* OBJECTID = "block_squad";
    static constexpr int kSquads = 2, kUnits = 5;
    struct Squad {
        BoundGroup<HeroSlot> hero{"hero"};
        BoundGroups<UnitSlot> units{"unit", kUnits};
        Bound<UIButtonEx> btn_joinCount{"btn_joinCount"};
        Bound<Label> lbl_joinCount{"btn_joinCount/lbl_joinCount"}, lbl_tooltip{"lbl_tooltip"};
    };
    BoundGroups<Squad> squads{"squad", kSquads};

protected:
    void OnInitialized() override;  // a touch of a squad's count notifies the window with the squad's index
    void OnUpdatedBlock(const ReportSquads& item) override;
};

class ReportBuffBlock final : public UISheetBlock<ObjID> {
public:
    static constexpr const char* OBJECTID = "block_buff";
    Bound<Label> lbl_contents{"lbl_contents"}, lbl_value{"lbl_value"};

protected:
    void OnUpdatedBlock(const ObjID& buff) override;
};

using ReportRow = std::variant<ReportPlayer, ReportSquads, ObjID>;  // the last one is a buff
void ShowReport(UISheet& sheet, std::vector<ReportRow> rows);

// For the side's leader, the leader's own record is used, which tells more.
ReportPlayer PlayerOf(const BattleUserMailData& member, const BattleLeaderMailData& leader);
std::vector<ReportSquad> SquadsOf(const BattleUserMailData& member);
ReportPlayer PlayerOf(const ScoutMemberMailData& member);
std::vector<ReportSquad> SquadsOf(const ScoutMemberMailData& member);
std::vector<ReportSquads> InPairs(std::vector<ReportSquad> squads);

}  // namespace game
