/*
 * Draws the heroes' skill buttons and the shared skill points, and refreshes them in every loop
 * while the bar's content is active. OnLoop takes fresh rows, splits off the leader and hands both
 * lists to sheets, whose HeroButton blocks draw portrait, cooldown and readiness. A used skill
 * comes in by event instead: OnSkillUsed finds the hero's button and runs its PlayUse. Both paths
 * meet in PlayReady, which reads the animator's state so that a refresh doesn't cut off a running
 * use clip.
 */
#include "ui/battles/GUI_BattleSuppressionBottom.h"

#include <algorithm>

#include "core/scene/AnimatorExtension.h"
#include "core/text/Format.h"
#include "data/local/LocalData.h"
#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "events/BattleEvents.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/sound/SoundManager.h"

namespace game {

static constexpr std::size_t kMembers = 3;  // heroes who have a place beside the leader
static constexpr std::string_view kUse = "fx_ui_battleskillon_use_skill", kReady = "fx_ui_battleskillon_on_skill";

static BattleGauge Points() {
    return BattleContainer::Instance().GetPlayerCommonSkillPoint(BattleManager::Info().PlayerID);
}

void GUI_BattleSuppressionBottom::OnBuilt() {
    using Me = GUI_BattleSuppressionBottom;
    Draws(&Me::ShowTexts);
    ReceiveGameEvent(&Me::OnSkillUsed);
    BindControlEvent(btn_autoSkill, [] { TellControl(); });
}
void GUI_BattleSuppressionBottom::ShowTexts() {
    Util::TextTo(lbl_SkillButton, "COMMON_UI_EXPLORE_BUTTON_SKILL_AUTO");
}
void GUI_BattleSuppressionBottom::OnOpened(const Param&) {
    ShowAtOnce();
    Show(obj_bottom, BattleManager::Info().ReplayMode != EnumReplayMode::Simple);
    // Gives the gauge its starting value directly, so that opening the bar doesn't begin with a
    // slide.
    points.Set(Points().Ratio01());
}

void GUI_BattleSuppressionBottom::OnLoop() {
    if (!obj_bottom->active()) return;
    std::vector<SkillRow> members = SkillRows(), leader;
    const auto first = std::ranges::find_if(members, [](const SkillRow& row) { return row.hero->IsLeaderSquad; });
    if (first != members.end()) {
        // Copied before the erase, which invalidates the iterator.
        leader.push_back(*first);
        members.erase(first);
    }
    // The minimum keeps resize from growing the list: two members stay two, five become three. An
    // added row would have no hero for the buttons to draw.
    members.resize(std::min(members.size(), kMembers));
    sheet_Leader->ShowItems<HeroButton>(std::move(leader), &SkillRow::squad);
    sheet_Skill->ShowItems<HeroButton>(std::move(members), &SkillRow::squad);
    ShowPoints();
    // The setting stores the pause, so the toggle shows its opposite.
    toggle_autoSkill->SetCheck(!LocalData::PauseCombatAutoSkill_ExploreBattle);
}
void GUI_BattleSuppressionBottom::ShowPoints() {
    const BattleGauge now = Points();
    lbl_SkillPoint->text = *Format("{0} / {1}", now.cur, now.max);
    // A slide starts only when the ratio differs from the gauge's: going from 3 / 10 to 4 / 10
    // slides it from 0.3 to 0.4.
    if (now.Ratio01() != points.Part()) {
        points.SlideTo(now.Ratio01(), {.front = CLIENT_CONST_INFO::SKILLGAGUEDELAY_FIRSTTIME,
                                       .back = CLIENT_CONST_INFO::SKILLGAGUEDELAY_SECONDTIME});
    }
    Show(obj_SkillGaugeDownFx, points.IsFalling());
}

// The heroes

void GUI_BattleSuppressionBottom::HeroButton::OnUpdatedBlock(const SkillRow& row) {
    SkillButton::OnUpdatedBlock(row);
    // Portraits and cost change only with the item; everything below can change in any refresh.
    if (ChangedItem()) ShowHero(*row.hero);
    prg_coolTime->value = row.coolTime;
    Show(lbl_coolTime, row.seconds > 0);
    lbl_coolTime->text = std::to_string(row.seconds);
    Show(obj_Group_Death, !row.isAlive);
    for (Sprite* const sprite : {spr_heroFace.get(), spr_heroTypeLine.get()}) sprite->grayscale = !row.isAlive;
    // A living hero with too few points keeps a coloured face and gets only a grey skill icon.
    spr_skill->grayscale = !row.isAlive || row.points < 1;
    PlayReady(row);
}
void GUI_BattleSuppressionBottom::HeroButton::ShowHero(const BattleUnitData& hero) {
    lbl_SkillPoint->text = std::to_string(hero.SkillInfo->NeedSkillPoint);
    Show(lbl_SkillPoint, !hero.IsLeaderSquad);
    const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(hero.UnitID.KIND()));
    // Without a table row the cost is still shown, but portraits and colour stay as they were.
    if (!row) return;
    Util::SpriteTo(spr_heroFace, row->RoundPortraitSpriteKey);
    Util::SpriteTo(spr_heroSkillFace, row->UpperPortraitSpriteKey);
    spr_heroTypeLine->color = Util::GetHeroRareColor(row->Rare);
}
void GUI_BattleSuppressionBottom::HeroButton::PlayReady(const SkillRow& row) {
    const AnimatorState& now = ani_BattleSkillUse->state();
    if (row.isAlive && now.name == kUse && now.normalizedTime < 1) return;  // the hero is using the skill
    // Comes before the cooldown check: a dead hero or one without points loses the ready effect at
    // once. During a cooldown neither line acts, and the animator keeps its state.
    if (!row.isAlive || row.points < 1) return ani_BattleSkillUse->reset();
    if (row.seconds == 0) AnimatorExtension::Play(ani_BattleSkillUse, kReady, false);
}
Routine GUI_BattleSuppressionBottom::HeroButton::PlayUse() {
    if (!GetItemData()->isAlive) co_return;
    ani_BattleSkillUse->play(kUse);
    co_await WaitForAnimator(ani_BattleSkillUse, std::string(kUse));
    if (const SkillRow* const row = GetItemData()) PlayReady(*row);  // the row may have changed meanwhile
}

void GUI_BattleSuppressionBottom::OnSkillUsed(const BATTLE_SKILL_USE_NOTIFY& used) {
    for (const UISheet* const sheet : {sheet_Leader.get(), sheet_Skill.get()}) {
        const int place =
            sheet->FindItemIndexByData<SkillRow>([&](const SkillRow& row) { return row.hero->UnitID == used.HeroID; });
        // The hero is in one of the two sheets at most, so a sheet without a button for that place
        // is passed over.
        if (auto* const button = sheet->GetSheetBlockHandler<HeroButton>(place)) button->run(button->PlayUse());
    }
    SoundManager::Play_BattleCV(used.HeroKind, EnumHeroVoice::Skill);
}

static const Named<GUI_BattleSuppressionBottom> s_named;

}  // namespace game
