// The parts of the arena's result windows: for each side the player, the gains and the losses. Also shows tiers, as all
// windows of the arena do.
//     BoundGroup<PVP_USER> attacker{"attacker"}, defender{"defender"};
//     BoundGroup<UNIT_RESULT> attackerLoss{"attackerLoss"};
//     attacker->SetMyUserData();
//     attacker->SetResult({.win = won, .point = point, .delta = delta});
#pragma once
#include <cstdint>

#include "engine/Animator.h"
#include "engine/Bound.h"
#include "engine/Widgets.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {
struct PvpUser;
namespace proto {
template <class T>
class List;
struct INFO_PVP_LINE_UNIT_RESULT;
struct INFO_PVP_UNIT_RESULT;
}  // namespace proto

struct PvpLoss {  // losses of one side, or of one part of it
    struct Units {
        std::int64_t dead = 0, count = 0;
        bool operator==(const Units&) const = default;
    };
    std::int64_t heroes = 0;
    Units soldiers, vehicles, aircraft;
    PvpLoss& operator+=(const proto::INFO_PVP_LINE_UNIT_RESULT& line);
    bool operator==(const PvpLoss&) const = default;
};

struct PVP_USER {
    struct Result {
        bool win = false;  // also true for a draw
        std::int64_t point = 0, delta = 0;
        bool isDraw = false;
        std::int64_t addCoin = 0;
    };
    void SetMyUserData();
    void SetPVPUser(const PvpUser& user);
    void SetResult(const Result& result);

    Bound<Sprite> spr_Portrait{"spr_Portrait"};
    Bound<CustomPortrait> cp_Portrait{"cp_Portrait"};
    Bound<SceneObject> go_GuildMark{"go_GuildMark"};
    Bound<Sprite> spr_GuildMark{"spr_GuildMark"}, spr_GuildMarkBG{"spr_GuildMarkBG"};
    Bound<Label> lbl_GuildNick{"lbl_GuildNick"}, lbl_Name{"lbl_Name"}, lbl_UserLevel{"lbl_UserLevel"};
    Bound<GUI_RankSlotWrapper> wrapper_Rank{"wrapper_Rank"};

    Bound<Sprite> spr_ResultFlagDeco{"spr_ResultFlagDeco"};
    Bound<SceneObject> go_DefeatBG{"go_ResultBG0"}, go_VictoryBG{"go_ResultBG1"};
    Bound<SceneObject> go_DefeatTextBG{"go_ResultTextBG0"}, go_VictoryTextBG{"go_ResultTextBG1"};
    Bound<Label> lbl_ResultText{"lbl_ResultText"}, lbl_Point{"lbl_Point"};
    Bound<Sprite> spr_Arrow{"spr_Arrow"};
    Bound<SceneObject> go_NotArrow{"go_NotArrow"};
    Bound<GUI_ItemSlotWrapper> slot_Point{"slot_Item0"}, slot_Coin{"slot_Item1"};
};

struct UNIT_RESULT {
    void Show(const PvpLoss& loss) const;
    void Set(const proto::List<proto::INFO_PVP_LINE_UNIT_RESULT>& lines);  // the sum of all lines

    Bound<Label> lbl_HeroVal{"lbl_HeroVal"};
    Bound<Label> lbl_InfantryVal{"lbl_InfantryVal"}, lbl_VehicleVal{"lbl_VehicleVal"}, lbl_ChopperVal{"lbl_ChopperVal"};
    Bound<ProgressBar> prg_InfantryVal{"prg_InfantryVal"}, prg_VehicleVal{"prg_VehicleVal"},
        prg_ChopperVal{"prg_ChopperVal"};
};

// The losses in each part of the battle, with both sides side by side.
//     sheetDetailResult->SetItems<PvpPartLossBlock>(PvpPartLoss::Of(*result));
struct PvpPartLoss {
    PvpLoss attacker, defender;
    static std::vector<PvpPartLoss> Of(const proto::INFO_PVP_UNIT_RESULT& result);
};
class PvpPartLossBlock final : public UISheetBlock<PvpPartLoss> {
public:
    Bound<Animator> anim{""};  // for windows that switch between the total and the parts
    BoundGroup<UNIT_RESULT> AttackerUnitResult{"AttackerUnitResult"}, DefenderUnitResult{"DefenderUnitResult"};

protected:
    void OnUpdatedBlock(const PvpPartLoss& part) override;
};

namespace Util {
// Does nothing for an unknown tier. The player's own tier:
//     GetTireByBASEPOINT(arena.me.user.winningPoint, arena.MyRanking())
void SetTire(Sprite& emblem, Sprite& number, Label* name, std::int64_t tier);
}  // namespace Util

}  // namespace game
