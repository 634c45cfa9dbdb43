/*
 * Runs the popup in which the player picks a stage of the explore battles, sets up a deck and
 * starts or sweeps the battle. The chosen stage, m_stage, and its deck, m_deck, are the shared
 * state: Choose sets both, and the drawing methods read them. While the deck is edited, the main
 * part is hidden until OnEdited brings it back. Closing goes through the routine PlayClose, which
 * lets the animation run before the popup really closes.
 */
#include "ui/missions/StagePopup.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/SceneChangeManager.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EXPLOREBATTLE_INFO.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_WAVE_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/missions/LatestStages.h"
#include "model/missions/StageText.h"
#include "model/missions/SuppressionContainer.h"
#include "model/player/Requirements.h"
#include "net/proto/GS_EXPLORE.h"
#include "requests/Battles.h"
#include "ui/controls/Controls.h"
#include "ui/items/RewardTile.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/ExploreDeckEditor.h"
#include "ui/missions/GUI_SuppressionSweepPopup.h"
#include "ui/missions/StagePrice.h"
#include "ui/system/GUIScene.h"

namespace game {

static const auto& Stages() {
    return COMMON_EXPLOREBATTLE_INFO::Instance();
}
static const auto* LookOf(std::int64_t stage) {
    return CLIENT_EXPLOREBATTLE_INFO::Instance().GetSTAGE(stage);
}
// Grade 0 means that the stage has not been cleared; the drawing code below also uses the grade as
// the number of lit stars.
static std::int64_t GradeOf(std::int64_t stage) {
    return User::SuppressionContainer().GetStageClearGrade(stage);
}
// Null if m_stage is not in the table. Begin closes the popup in that case, but the methods can
// still run before then, so they check.
const StagePopup::StageRow* StagePopup::Row() const {
    return Stages().GetSTAGE(m_stage);
}
// Only the two suppression types have a list of sibling stages. For other types ShowStages leaves
// the list empty and hides the sweep and star buttons.
bool StagePopup::HasChapter() const {
    const StageRow* const row = Row();
    return row &&
           (row->Type == EnumExploreBattleType::Suppression || row->Type == EnumExploreBattleType::SuppressionEvent);
}
bool StagePopup::IsReached() const {
    // Takes the stage with the KIND one lower as the one before: stage 1005 is reached once 1004
    // has a grade. The first stage of its kind has no predecessor and is open from the start.
    return GradeOf(m_stage - 1) != 0 || Stages().GetStageByExploreKind(m_stage) == 1;
}

void StagePopup::OnBuilt() {
    using Me = StagePopup;
    NeedParam(m_param, &Me::Begin);
    m_closeButtons = {btn_Close};
    // A drawing method is listed with the data it depends on. One that begins to read other data
    // needs the matching ID here, or it would keep showing old values.
    Draws(&Me::ShowStages, {ID::DATA_BASE_INFO_SUPPRESSION_CLEAR, ID::DATA_BASE_INFO_BUILDING});
    Draws(&Me::ShowStage, {ID::DATA_BASE_INFO_SUPPRESSION_CLEAR, ID::DATA_BASE_INFO_BUILDING});
    Draws(&Me::ShowPrice, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&Me::ShowRewards, {ID::DATA_BASE_INFO_SUPPRESSION_CLEAR});
    Draws(&Me::ShowPlaces, {ID::DATA_BASE_INFO_HERO});
    BindSheetEvent(sheet_Stagelist, eSheetEvent::ItemClicked, &Me::OnClickStage);
    BindSheetEvent(sheet_Squadlist, eSheetEvent::ItemClicked, &Me::OnClickPlace);
    BindControlEvent(btn_Deplay, &Me::OnClickPlay);
    BindControlEvent(btn_Sweep, &Me::OnClickSweep);
    BindControlEvent(btn_Lock, &Me::OnClickLock);
    BindControlEvent(btn_Star3, &Me::OnClickStars);
    BindControlEvent(btn_TooltipBg, &Me::CloseToolTip);
    BindHelp(btn_Help, CLIENT_HELP_POPUP_INFO::KIND_EXPLORE_BATTLE);
    ReceiveAnswer(&Me::OnStarted);
    Editor().Bind(*this, [this](const ExploreDeck* deck) { OnEdited(deck); });
}
void StagePopup::Begin() {
    // A closing routine that is still running would call Close on the popup that has just been
    // opened again.
    m_closing.stop();
    Editor().End();
    // OnClickPlace hides the main part, and a popup closed during editing would otherwise start
    // out empty.
    obj_Main->setActive(true);
    // Must come before the check, because Row looks up the stage that Choose stores.
    Choose(m_param.stageKind);
    if (Row()) return;
    QDebug::LogError("Invaild Stage KIND. {0}", m_stage);
    Close();
}
void StagePopup::OnRefreshed(const Param& param, bool) {
    // A refresh without parameters neither replays the opening animation nor moves the lists, so
    // the player keeps his place.
    if (!param) return;
    Play(Cue::Open);
    const int selected =
        sheet_Stagelist->FindItemIndexByData<Stage>([](const Stage& stage) { return stage.isSelected; });
    sheet_Stagelist->SetViewPositionToItemAt(selected);
    sheet_Rewardlist->SetViewPositionToItemAt(0);
}
void StagePopup::OnClosed(bool) {
    Editor().End();
}

// Stage and deck change together, since a deck is stored per stage. Nothing is drawn here;
// OnClickStage asks for that itself with DrawSoon.
void StagePopup::Choose(std::int64_t stage) {
    m_stage = stage;
    m_deck = ExploreDeck::Load(stage);
    CloseToolTip();
}
void StagePopup::OnClickStage(Stage& stage) {
    Play(Cue::SelectStage);
    // A click on the current stage must not reload the deck or scroll the rewards, and a stage
    // without a client row has nothing to show.
    if (stage.kind == m_stage || !LookOf(stage.kind)) return;
    Choose(stage.kind);
    DrawSoon();
    sheet_Rewardlist->SetViewPositionToItemAt(0);
}

// Animations

void StagePopup::Play(Cue cue) const {
    // The row is chosen by the number of the Cue and the column by the index of the animator. Both
    // orders must stay in step with their declarations, and there may be no more than three
    // animators.
    static constexpr std::string_view kStates[][3] = {
        {"fx_ui_suppressionpopup_start", "fx_ui_tablet_monitor_target_start", "fx_ui_tablet_monitor_start"},
        {"fx_ui_suppressionpopup_schange", "fx_ui_tablet_monitor_target_schange", "fx_ui_tablet_monitor_schange"},
        {"fx_ui_suppressionpopup_char", "fx_ui_tablet_monitor_target_end", "fx_ui_tablet_monitor_char"},
        {"fx_ui_suppressionpopup_stage", "fx_ui_tablet_monitor_target_schange", "fx_ui_tablet_monitor_char"},
        {"fx_ui_suppressionpopup_char_end", "", "fx_ui_tablet_monitor_end"},
        {"fx_ui_suppressionpopup_stage_end", "fx_ui_tablet_monitor_target_end", "fx_ui_tablet_monitor_end"},
    };
    const auto& states = kStates[static_cast<int>(cue)];
    for (std::size_t i = 0; i < ani_suppressionPopup.size(); ++i) {
        // The reset comes first even if no state follows, so an animator with an empty name does
        // not go on with the previous animation.
        ani_suppressionPopup[i]->reset();
        if (!states[i].empty()) ani_suppressionPopup[i]->play(states[i]);
    }
}
bool StagePopup::ConfirmToClose(const Button* pressed) {
    // The second condition keeps a repeated press from starting the closing animation over again.
    if (PopupDisplay::ConfirmToClose(pressed) && !m_closing) m_closing = run(PlayClose());
    return false;  // PlayClose closes the popup halfway through its closing animation
}
Routine StagePopup::PlayClose() {
    co_await nextFrame();
    Play(Editor().IsOpen() ? Cue::CloseOfficer : Cue::Close);
    // Gives the animators a frame to enter the new state, so that the progress read below belongs
    // to the closing animation.
    co_await nextFrame();
    co_await until([frame = ani_suppressionPopup[0]] {
        const AnimatorState& state = frame->state();
        // An empty state name also ends the wait; otherwise the popup would stay open if no
        // animation is playing.
        return state.name.empty() || state.normalizedTime >= 0.5f;
    });
    Close();
}

// The chapter

void StagePopup::ShowStages() {
    std::vector<Stage> rows;
    const StageRow* const current = Row();
    // Also protects the use of current below, because HasChapter is false when the row is null.
    if (HasChapter()) {
        for (const StageRow& row : Stages().GetStageListofChapter(current->Type, current->Chapter)) {
            rows.push_back({{ObjID(EnumCategory::ExploreBattle, row.KIND)},
                            row.KIND,
                            GradeOf(row.KIND),
                            Util::VerifyRequirements(row.Requirements),
                            row.KIND == m_stage});
        }
    }
    sheet_Stagelist->ShowItems<StageBlock>(std::move(rows), &Stage::kind);
    Show(btn_Sweep, HasChapter());
    Show(btn_Star3, HasChapter());
}
void StagePopup::StageBlock::OnUpdatedBlock(const Stage& stage) {
    const StageRow* const row = Stages().GetSTAGE(stage.kind);
    lbl_stage_name->text = row ? Util::TextFormat("COMMON_UI_EXPLORE_TAB_STAGE", row->Chapter, row->Stage) : "";
    Util::LabelColorTo(lbl_stage_name, stage.isSelected ? FONT_COLOR::TOOLTIP_GRAY_1 : FONT_COLOR::GRAY_1);
    spr_stageBack->spriteName = stage.isSelected ? "Win32_Button_05" : "Win32_Button_07";
    obj_select->setActive(stage.isSelected);
    obj_Star->setActive(stage.isOpen);
    obj_lock->setActive(!stage.isOpen);
    for (std::size_t i = 0; i < spr_stars.size(); ++i) {
        // With grade 2, the stars at index 0 and 1 are lit and the next is dull. cmp_less compares
        // the unsigned index with the signed grade without converting either.
        spr_stars[i]->spriteName = std::cmp_less(i, stage.grade) ? "win_grade_star" : "win_grade_star_disable";
    }
}

// The stage

static bool HasBoss(const COMMON_EXPLOREBATTLE_INFO::tagSTAGE& stage) {  // true if a boss leads one of its groups
    const auto& table = COMMON_EXPLOREBATTLE_WAVE_INFO::Instance();
    // Goes from the waves to their spawn groups and looks only at the first unit of each group.
    // Missing rows and empty groups count as having no boss.
    return std::ranges::any_of(stage.Waves, [&](std::uint32_t kind) {
        const auto* const wave = table.GetWAVE(kind);
        return wave && std::ranges::any_of(wave->Spawns, [&](std::uint32_t group) {
                   const auto* const spawn = table.GetSPAWN(group);
                   return spawn && !spawn->Unit.empty() && spawn->Unit[0].Category() == EnumCategory::Boss;
               });
    });
}
// The level that the stage's first required building still has to reach; 0: it is high enough.
static std::int64_t LackingLevel(const COMMON_EXPLOREBATTLE_INFO::tagSTAGE& stage) {
    if (stage.Requirements.empty()) return 0;
    const ObjID& wanted = stage.Requirements[0];
    const auto building = User::BuildingContainer().FindBuilding(static_cast<eBuildingKind>(wanted.KIND()));
    // Returns the full required level, not the difference: with level 8 required, a building at
    // level 5 gives 8 and one at level 8 gives 0. A building that does not exist yet gives 8 as
    // well.
    return building && building->BuildingLevel >= wanted.Value1() ? 0 : wanted.Value1();
}
void StagePopup::ShowStage() {
    const StageRow* const row = Row();
    const auto* const look = LookOf(m_stage);
    if (!row) return;
    lbl_chapter_title->text = look ? Util::Text(look->Desc) : "";
    lbl_monsterName->text = look ? Util::Text(look->MonsterTitle) : "";
    for (Sprite* const picture : {spr_monster.get(), spr_monster_light.get(), spr_monster_shadow.get()}) {
        Util::SpriteTo(picture, look ? look->SpriteKey : "");
    }
    const int waves = look ? look->WaveCount : 0;
    obj_Wave2->setActive(waves == 2);
    obj_Wave3->setActive(waves == 3);
    // Only the picture for the layout in use is set; any count other than 2 goes to the one for
    // three waves.
    Util::SpriteTo(waves == 2 ? spr_Wave_Boss2 : spr_Wave_Boss3,
                   HasBoss(*row) ? "SPR_ICON_WAVE_BOSS" : "SPR_ICON_WAVE_ING");

    const std::int64_t lacking = LackingLevel(*row);
    // The play and lock buttons take each other's place. A lacking building level shows the lock,
    // while an uncleared stage before this one leaves the play button visible but not usable.
    Show(btn_Deplay, lacking == 0);
    Show(btn_Lock, lacking != 0);
    lbl_LockValue->text = Util::TextFormat("COMMON_UI_COMMANDER_INFO_HEADQUARTER_LV", lacking);
    SetUsable(btn_Deplay, IsReached());

    const std::int64_t grade = GradeOf(m_stage);
    for (std::size_t i = 0; i < spr_Star.size(); ++i) spr_Star[i]->setActive(std::cmp_less(i, grade));
    // This only changes the look. The button still takes clicks, and OnClickSweep then explains
    // why a sweep is not possible yet.
    Util::ButtonSpriteTo(btn_Sweep, grade < kStars ? "SPR_BTN_DISABLE" : "SPR_BTN_NORMAL");
    lbl_sweep->color = Util::MakeRGBToColor(grade < kStars ? 0x828282 : 0xFFFFFF);
    lbl_ClearCondition->text = Util::ClearConditions(m_stage);
}
void StagePopup::ShowPrice() {
    if (const StageRow* const row = Row()) ShowStagePrice(lbl_UseCount, *row);
}
void StagePopup::ShowRewards() {
    std::vector<RewardTile> tiles;
    const auto add = [&](const auto& rewards, bool isFirst) {
        for (const ObjID& reward : rewards) {
            // Districts are left out of the list, so the tiles can be fewer than the rewards in
            // the table.
            if (reward.Category() != EnumCategory::District) tiles.push_back({.reward = reward, .isFirst = isFirst});
        }
    };
    const StageRow* const stage = Row();
    for (const ObjID& each : stage ? stage->Rewards : List<ObjID>()) {
        const auto* const rewards = COMMON_REWARDS_INFO::Instance().GetTABLE(static_cast<std::int64_t>(each.KIND()));
        if (!rewards) continue;
        // The rewards for the first clear are listed only while the stage has no grade, and they
        // come before the others.
        if (GradeOf(m_stage) == 0) add(rewards->First, true);
        add(rewards->Repeat, false);
        add(rewards->Random, false);
    }
    sheet_Rewardlist->SetItems<RewardTileBlock>(std::move(tiles));
}
void StagePopup::OnClickLock() {
    ToastMessage::Show(Util::Text("E_EXPLORE_NOT_ENOUGH_REQUIREMENT"));
}

// The tooltip about stars

void StagePopup::OnClickStars() {
    // While the tooltip is open, further clicks do not extend its six seconds.
    if (m_toolTip) return;
    obj_Tooltip->setActive(true);
    m_toolTip = run(HideToolTip());
}
Routine StagePopup::HideToolTip() {
    co_await seconds(6);
    obj_Tooltip->setActive(false);
}
void StagePopup::CloseToolTip() {
    // The timer has to stop too, or it would go on and hide a tooltip opened later before its time
    // is up.
    m_toolTip.stop();
    obj_Tooltip->setActive(false);
}

// The deck

void StagePopup::ShowPlaces() {
    std::vector<SquadPlace> places;
    for (int i = 0; i < ExploreDeck::kPlaces; ++i) {
        const auto& hero = m_deck.At(i);
        // The place number serves as the key of the row, so empty places have distinct keys too.
        places.push_back({{ObjID(EnumCategory::Hero, i)},
                          hero ? std::optional<ShownHero>(*hero) : std::nullopt,
                          hero && i == m_deck.LeaderPlace()});
    }
    sheet_Squadlist->ShowItems<SquadPlaceBlock>(std::move(places), &SquadPlace::_TutorialKey);
    Editor().Show();
}
void StagePopup::SquadPlaceBlock::OnUpdatedBlock(const SquadPlace& place) {
    obj_leader->setActive(place.isLeader);
    slot.object().setActive(place.hero.has_value());
    if (place.hero) slot->Show(*place.hero, {.icon = HeroSlotOptions::Icon::ExplorePosition});
}
static bool IsLesson(std::int64_t stage) {  // a tutorial stage, whose heroes are given
    std::int64_t last = 0;
    for (const auto& lesson : CLIENT_EXPLOREBATTLE_INFO::Instance().GetTUTORIAL()) last = std::max(last, lesson.KIND);
    // With 3 as the highest tutorial KIND, stage 2 counts until it is cleared, and stage 4 does
    // not. Without tutorial rows the limit is 0.
    return stage <= last && GradeOf(stage) == 0;
}
void StagePopup::OnClickPlace() {
    // The heroes of a tutorial stage cannot be exchanged, so the editor must not open.
    if (IsLesson(m_stage)) return void(ToastMessage::Show(Util::Text("E_EXPLORE_TUTORIAL_HERO_NO_CHANGE")));
    Play(Cue::OpenOfficer);
    Editor().Edit(m_deck);
    obj_Main->setActive(false);
}
void StagePopup::OnEdited(const ExploreDeck* deck) {
    // A null deck means that editing was cancelled. Only a confirmed deck is saved.
    m_deck = deck ? *deck : DeckAfterCancel();
    if (deck) m_deck.Save();
    obj_Main->setActive(true);
    Play(Cue::ConfirmOfficer);
    DrawSoon();
}

// Starting the battle

void StagePopup::OnClickPlay() {
    const StageRow* const row = Row();
    if (!row || !CanPayForStage(*row)) return;
    // One filled squad is enough to go on; only a deck with no squad at all is refused.
    if (std::ranges::all_of(m_deck.Squads(), &ObjID::IsEmpty)) {
        ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_SQUAD_UNIT_ERROR"));
    } else {
        ConfirmDeparture();
    }
}
void StagePopup::Depart() {
    const bool isAsked = AskOnce<proto::GS_EXPLORE_BATTLE_START_ACK>(SendHandle::SendGS_EXPLORE_BATTLE_START_REQ,
                                                                     m_stage, m_deck.LeaderSquad(), m_deck.Squads());
    // If no request went out, the cover must not appear, and neither the latest stage nor the deck
    // is recorded.
    if (!isAsked) return;
    SceneChangeManager::CoverUntilBattle(EnumBattle::BATTLE_EXPLORE, m_stage);
    if (const StageRow* const row = Row()) KeepLatestStage(*row);
    m_deck.Save();
}
// Until the server starts the battle, the popup stays open behind the cover: the request may be refused or lost.
void StagePopup::OnStarted(const proto::GS_EXPLORE_BATTLE_START_ACK&) {
    // The player may already be closing the popup when the answer arrives; a second routine must
    // not start then.
    if (!m_closing) m_closing = run(PlayClose());
}
void StagePopup::OnClickSweep() {
    if (GradeOf(m_stage) < kStars) return void(ToastMessage::Show(Util::Text("E_EXPLORE_SWEEP_NOT_YET")));
    // The popup hides only if the sweep popup really opened, and it passes itself along as the one
    // behind.
    if (Open<GUI_SuppressionSweepPopup>({.stageKind = m_stage, .behind = *this})) Show(false);
}

}  // namespace game
