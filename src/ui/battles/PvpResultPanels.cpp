/*
 * Fills the result windows from plain values: who played, what they gained and what they lost.
 * Both ways of showing a player end in ShowUser, and both gains go through ShowGain. Losses are
 * added up in PvpLoss, either over all lines for a total or line by line into parts, and
 * UNIT_RESULT draws both kinds the same way. The panels keep no result of their own, so a new one
 * has to be set in full.
 */
#include "ui/battles/PvpResultPanels.h"

#include "data/shown/FontColor.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "model/User.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "model/player/UserBaseData.h"
#include "net/proto/INFO_PVP.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

// The players

static void ShowUser(const PVP_USER& panel, const PvpUser& user, FONT_COLOR color) {
    Util::SetPortraitRound(panel.spr_Portrait, panel.cp_Portrait, user.imageID);
    // A mark of 0 means that there's none. The sprites then keep their old pictures, hidden with
    // their parent object.
    panel.go_GuildMark->setActive(user.guildMark > 0);
    if (user.guildMark > 0) {
        Util::SpriteTo(panel.spr_GuildMark, Util::GetGuildMarkSymbolSpriteKey(user.guildMark, Util::SpriteSize::Icon));
        Util::SpriteTo(panel.spr_GuildMarkBG,
                       Util::GetGuildMarkBackGroundSpriteKey(user.guildMark, Util::SpriteSize::Icon));
    }
    panel.lbl_GuildNick->text = Util::MakeNameTagText("", user.guildNick, "");
    panel.lbl_Name->text = Util::MakeTextNameTagOnly(user.name);
    Util::LabelColorTo(panel.lbl_GuildNick, color);
    Util::LabelColorTo(panel.lbl_Name, color);
    panel.lbl_UserLevel->text = std::to_string(user.castleLV);
    Util::SetCommanderRankUI(panel.wrapper_Rank, user.rank);
}
void PVP_USER::SetPVPUser(const PvpUser& user) {
    ShowUser(*this, user, FONT_COLOR::WHITE_1);
}
// Puts the player's own data into a PvpUser, so that both sides are drawn by the same code and
// differ just in colour. It fills the fields that ShowUser reads; if ShowUser comes to read
// another, it must be filled here too.
void PVP_USER::SetMyUserData() {
    PvpUser me;
    me.name = User::UserName();
    me.imageID = User::UserBaseData().GetUsingPortraitID();
    me.castleLV = User::CastleLevel();
    me.rank = User::UserBaseData().Rank;
    me.guildNick = MyGuild::BaseInfo().GuildNick;
    me.guildMark = MyGuild::BaseInfo().GuildMark;
    ShowUser(*this, me, FONT_COLOR::ORANGE_1);
}

// Gains

static void ShowGain(GUI_ItemSlotWrapper& wrapper, std::int64_t count, const ObjID& coin, const std::string& title,
                     const std::string& desc) {
    GUI_ItemSlot& slot = wrapper.SLOT();
    // Losses aren't gains: a delta of -12 hides the slot of the points, and so does 0.
    slot.object().setActive(count > 0);
    if (count <= 0) return;
    // Points have no item behind them, so an empty id selects a fixed sprite with the count
    // written separately. The id of a coin already carries its amount.
    if (coin.IsEmpty()) {
        slot.MakeItem("SPR_GLOBAL_PVP_POINT");
        slot.SetCount(true, std::to_string(count));
    } else {
        slot.Make(coin);
    }
    slot.BindEffect("FX_UI_REWARDS_BATTLERESULT");
    slot.SetEnalbleAnimation("gui_itemslot_battleresult");
    // The texts are copied, because the click comes long after this call. The slot is held by
    // reference and must outlive its handler. Its position is read on the click, so the tooltip
    // opens where the slot is by then.
    slot.BindButtonEvent(
        {slot, [&slot, title, desc] {
             Util::CloseToolTip();
             const Vec3 place = slot.object().position();
             Util::OpenToolTip(title, desc, {.position = {place.x, place.y}, .positionOffset = {0, 40}, .openTime = 5});
         }});
}
void PVP_USER::SetResult(const Result& result) {
    // A draw arrives with win set and gets the colours and backgrounds of a victory. Just the text
    // differs, which is why isDraw is asked before win.
    const bool win = result.win;
    Util::SpriteTo(spr_ResultFlagDeco, win ? "SPR_GLOBAL_PVP_VICTORY_DECO" : "SPR_GLOBAL_PVP_DEFEAT_DECO");
    lbl_ResultText->text = Util::Text(result.isDraw ? "Draw" : win ? "Victory" : "Defeat");
    Util::LabelColorTo(lbl_ResultText, win ? FONT_COLOR::SKYBLUE_2 : FONT_COLOR::RED_1);
    for (auto* const background : {&go_VictoryBG, &go_VictoryTextBG}) (*background)->setActive(win);
    for (auto* const background : {&go_DefeatBG, &go_DefeatTextBG}) (*background)->setActive(!win);

    // The colour follows the outcome, the sign follows the delta. A win with 1520 points and a
    // delta of 15 gives "1520[76BAFF](+15)[-]"; negative numbers bring their own minus. A draw
    // shows the bare points and no arrow, whatever its delta.
    const bool changed = !result.isDraw && result.delta != 0;
    lbl_Point->text = std::to_string(result.point);
    if (changed) {
        lbl_Point->text += std::string(win ? "[76BAFF]" : "[FF594F]") + "(" + (result.delta > 0 ? "+" : "") +
                           std::to_string(result.delta) + ")[-]";
    }
    go_NotArrow->setActive(!changed);
    spr_Arrow->object().setActive(changed);
    Util::SpriteTo(spr_Arrow, result.delta > 0 ? "SPR_GLOBAL_PVP_ARROW_UP" : "SPR_GLOBAL_PVP_ARROW_DOWN");

    ShowGain(*slot_Point, result.delta, {}, std::string(Util::Text("ITEM_RESOURCE_COMBAT_SCORE_TITLE")),
             std::string(Util::Text("ITEM_RESOURCE_COMBAT_SCORE_DESC")));
    // The amount goes in twice: as the count that decides whether the slot is shown, and inside
    // the id that the slot draws.
    ShowGain(*slot_Coin, result.addCoin, ObjID(EnumCategory::Resource, 122, result.addCoin),
             std::string(Util::Text("COMMON_RESOURCE_801_NAME")),
             Util::TextFormat("ITEM_RESOURCE_COMBAT_COIN_DESC", result.addCoin));
}

// Losses

PvpLoss& PvpLoss::operator+=(const proto::INFO_PVP_LINE_UNIT_RESULT& line) {
    heroes += line.HeroDead();
    soldiers.dead += line.SoldierDead(), soldiers.count += line.SoldierCount();
    vehicles.dead += line.VehicleDead(), vehicles.count += line.VehicleCount();
    aircraft.dead += line.AircraftDead(), aircraft.count += line.AircraftCount();
    return *this;
}
void UNIT_RESULT::Show(const PvpLoss& loss) const {
    const auto show = [](Label& label, ProgressBar& bar, const PvpLoss::Units& units) {
        label.text = std::to_string(units.dead) + "/" + std::to_string(units.count);
        // The bar shows what is left: 30 dead of 120 give 0.75. Without the casts the integer
        // division would give 0 for any loss short of total. A side without such units gets an
        // empty bar instead of a division by zero.
        bar.value = units.count > 0 ? 1 - static_cast<float>(units.dead) / static_cast<float>(units.count) : 0;
    };
    lbl_HeroVal->text = loss.heroes < 1 ? "0" : "-" + std::to_string(loss.heroes);
    show(*lbl_InfantryVal, *prg_InfantryVal, loss.soldiers);
    show(*lbl_VehicleVal, *prg_VehicleVal, loss.vehicles);
    show(*lbl_ChopperVal, *prg_ChopperVal, loss.aircraft);
}
void UNIT_RESULT::Set(const proto::List<proto::INFO_PVP_LINE_UNIT_RESULT>& lines) {
    PvpLoss loss;
    for (const auto& line : lines) loss += line;
    Show(loss);
}

std::vector<PvpPartLoss> PvpPartLoss::Of(const proto::INFO_PVP_UNIT_RESULT& result) {
    std::vector<PvpPartLoss> parts(GlobalPvpBattleManager::MAX_SQUAD_COUNT);  // the server may tell of fewer
    // The pointer to member lets one loop serve both sides. Lines are matched to parts by their
    // order, starting from the first part for each side, and lines beyond the last part are
    // ignored.
    const auto take = [&](const auto& lines, PvpLoss PvpPartLoss::*side) {
        std::size_t part = 0;
        for (const auto& line : lines) {
            if (part < parts.size()) parts[part++].*side += line;
        }
    };
    take(result.AttackerResult(), &PvpPartLoss::attacker);
    take(result.DefenderResult(), &PvpPartLoss::defender);
    return parts;
}
void PvpPartLossBlock::OnUpdatedBlock(const PvpPartLoss& part) {
    AttackerUnitResult->Show(part.attacker);
    DefenderUnitResult->Show(part.defender);
}

void Util::SetTire(Sprite& emblem, Sprite& number, Label* name, std::int64_t tier) {
    const auto* const row = COMMON_GLOBAL_PVP_INFO::Instance().GetBASEPOINT(tier);
    if (!row) return;
    // The number and the name share the tier's colour, while the emblem keeps its own.
    const engine::Color color = MakeRGBAToColor(GlobalPvpBattleManager::GetTierColor(tier));
    SpriteTo(&emblem, row->AssetName1);
    SpriteTo(&number, row->AssetName2);
    number.color = color;
    // The name is optional; by now the emblem and the number have been drawn.
    if (!name) return;
    name->text = Text(row->Name);
    name->color = color;
}

}  // namespace game
