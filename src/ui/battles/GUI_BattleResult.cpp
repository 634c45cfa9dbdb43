/*
 * Presents the end of a battle from a server record or, without one, from the winning side and the
 * units still known to BattleContainer. OnOpened works out the rewards and the laboratory stage,
 * shows the grade and starts Direct, which brings in the reward tiles and then the buttons.
 * ShowAll fills the rest and branches between the laboratory's score and ordinary rewards. The
 * buttons lead out through GoToLab, where m_stage decides between a plain return and one that
 * reopens the laboratory. That stage is set just when there is a record, and the score code relies
 * on this.
 */
#include "ui/battles/GUI_BattleResult.h"

#include <algorithm>

#include "core/GameFlow.h"
#include "core/scene/AnimatorExtension.h"
#include "core/time/TimeCheck.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "data/tables/COMMON_REWARDS_INFO.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "events/jobs/BattleJobs.h"
#include "events/jobs/TriggerEventManager.h"
#include "model/User.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/base/ForgottenLabRules.h"
#include "model/troops/UnitProperties.h"
#include "ui/base/GUI_ForgottenlaboratoryWindow.h"
#include "ui/battles/GUI_RankRecordPopup.h"
#include "ui/items/RewardTile.h"
#include "ui/system/Closed.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"
#include "ui/troops/OpenDeparture.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"

namespace game {

// The id's category tells what was fought: a monster, a district or a laboratory stage. The table
// lookups below depend on it.
static const ObjID& Enemy() {
    return BattleManager::Info().StoryID;
}
static std::int64_t KindOf(const ObjID& id) {
    return static_cast<std::int64_t>(id.KIND());
}
static bool IsLab() {
    return BattleManager::BattleType() == EnumBattle::BATTLE_FORGOTTON_LAB;
}
static EnumMonsterType MonsterType(const ObjID& id) {  // Invalid: not a monster
    // The monster table is asked only about monster ids, because a KIND from another category
    // could match an unrelated row. A monster without a row gives Invalid as well.
    const auto* const row =
        id.Category() == EnumCategory::Monster ? COMMON_MONSTER_INFO::Instance().GetTABLE(KindOf(id)) : nullptr;
    return row ? static_cast<EnumMonsterType>(row->Type) : EnumMonsterType::Invalid;
}
bool GUI_BattleResult::HasWon() const {
    // A record outranks the winner field, which is then ignored.
    return m_param.record ? m_param.record->bWin : m_param.winner == BattleManager::GetPlayerTeamSide();
}

void GUI_BattleResult::OnBuilt() {
    using Me = GUI_BattleResult;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    grade.Bind(*this);
    BindControlEvent(btnOk_Normal->button, &Me::OnClickOK);
    BindControlEvent(btnOk_Forgotten->button, &Me::OnClickOK);
    BindControlEvent(btnRetry->button, &Me::OnClickRetry);
    BindControlEvent(btnNextStage->button, &Me::OnClickNextStage);
    // ShowScore shifts the button group, so its original place is kept here for OnOpened and
    // ShowScore to start from. Adding the offset to the current place would move it further each
    // time.
    m_buttonsPlace = go_ButtonRoot->localPosition;
}

// Whether to show the hint: on three openings, and then not again until another day.
static bool TakeHint() {
    // The stored time counts ticks of 100 nanoseconds from 1601. A stored 116444736000000000
    // divided by 10000, less the offset, gives 0, which is the start of 1970.
    constexpr std::int64_t kFrom1601 = 11'644'473'600'000, kTicks = 10'000;  // ms from 1601 to 1970, and ticks per ms
    // Zero means that the three showings aren't used up yet. A time from an earlier day clears
    // both values, and this opening counts as the first of a new round.
    if (const std::int64_t last = LocalData::ForgottenInfoActive; last != 0) {
        if (Util::IsToday(FromUnixMS(last / kTicks - kFrom1601))) return false;
        LocalData::ForgottenInfoActive = 0;
        LocalData::ForgottenInfoActiveCnt = 0;
    }
    // The count goes from 0 to 1 to 2 on the first two showings. The third finds 2 and stores the
    // time instead, which blocks further ones that day. The three may be spread over several days.
    if (LocalData::ForgottenInfoActiveCnt < 2) {
        LocalData::ForgottenInfoActiveCnt = LocalData::ForgottenInfoActiveCnt + 1;
    } else {
        LocalData::ForgottenInfoActive = (ToUnixMS(RealTimer::UtcNow()) + kFrom1601) * kTicks;
    }
    return true;
}

void GUI_BattleResult::OnOpened(const Param&) {
    panel.Begin(*this, HasWon());
    m_rewards = RewardsOf(m_param);
    // Needs the record as well as the battle type, because ShowScore reads the record whenever the
    // stage isn't 0.
    m_stage = m_param.record && IsLab() ? KindOf(Enemy()) : 0;
    go_ButtonRoot->localPosition = m_buttonsPlace;
    sheet_Reward->ClearAllItems();
    // Called here and not from ShowAll, so that drawing the window again doesn't show the grade
    // anew.
    ShowGrade();
    // The record is tested first, so a battle without one doesn't use up a showing of the hint.
    Show(lbl_ForgottenBattleInfo, m_param.record && TakeHint());
    if (const auto& record = m_param.record) {
        panel.Compare(record->ClientCheckSum, record->ServerCheckSum);
        grade.Explain(*this);
        if (record->bWin && record->bFirstKill && !record->FirstID.IsEmpty()) {
            SubSequentJobManager::Push(SubSequentJob_FirstKill{record->FirstID, record->FirstReward});
        }
    }
    run(Direct());
}
void GUI_BattleResult::OnClosed(bool) {
    Util::CloseToolTip();
}

// Rewards

static bool IsExp(const ObjID& reward, EnumResourcePoint points) {
    return reward.Category() == EnumCategory::Resource && reward.KIND() == static_cast<std::uint64_t>(points);
}
static void SortRewards(std::vector<ObjID>& rewards) {  // resources first
    std::ranges::stable_sort(rewards, {}, [](const ObjID& reward) {
        // False sorts before true, which puts resources in front. Within both groups the order is
        // by KIND, and equal rewards keep the order they came in.
        return std::pair(reward.Category() != EnumCategory::Resource, reward.KIND());
    });
}
// Works on its own copy, since it empties two lists before merging. Direct still needs
// RatingReward from the original.
static std::vector<ObjID> RewardsOfRecord(BATTLE_FINISHI_RESULT record) {
    record.FirstReward.clear();  // other windows show these
    record.RatingReward.clear();
    auto rewards = record.MergeRewards();
    SortRewards(rewards);
    return rewards;
}
static std::vector<ObjID> RewardsOfDistrict() {
    const auto* const row = COMMON_DISTRICT_INFO::Instance().GetDISTRICTBATTLE(KindOf(Enemy()));
    if (!row || BattleManager::BattleType() != EnumBattle::BATTLE_DISTRICT) return {};
    std::vector<ObjID> rewards(row->Reward.begin(), row->Reward.end());
    // District ids in the reward list are not shown as rewards.
    std::erase_if(rewards, [](const ObjID& reward) { return reward.Category() == EnumCategory::District; });
    for (const ObjID& reward : row->HeroEXP) {
        // Other entries of HeroEXP are passed over; RewardsOf later adds these two kinds up and
        // takes them off the list.
        const bool isExp = IsExp(reward, EnumResourcePoint::CommanderExperiencePoint) ||
                           IsExp(reward, EnumResourcePoint::CommanderOfficerExpPoint);
        if (isExp) rewards.push_back(reward);
    }
    return rewards;
}
GUI_BattleResult::Rewards GUI_BattleResult::RewardsOf(const PARAM& result) {
    Rewards rewards;
    if (result.record && result.record->bWin) rewards.others = RewardsOfRecord(*result.record);
    if (result.isLocal && result.winner == BattleManager::GetPlayerTeamSide()) rewards.others = RewardsOfDistrict();
    // The test also does the adding, which works because erase_if calls it once for each element.
    // Commander entries of 30 and 20 leave the list and make commanderExp 50.
    std::erase_if(rewards.others, [&](const ObjID& reward) {
        const bool isCommanders = IsExp(reward, EnumResourcePoint::CommanderExperiencePoint);
        const bool isOfficers = IsExp(reward, EnumResourcePoint::CommanderOfficerExpPoint);
        if (isCommanders) rewards.commanderExp += reward.Value1();
        if (isOfficers) rewards.officerExp += reward.Value1();
        return isCommanders || isOfficers;
    });
    return rewards;
}

static bool Counts(const ObjID& reward) {
    // A reward package counts only if its row lists something under Repeat or Random. An unknown
    // package counts as nothing.
    if (reward.Category() == EnumCategory::Rewards) {
        const auto* const row = COMMON_REWARDS_INFO::Instance().GetTABLE(KindOf(reward));
        return row && (!row->Repeat.empty() || !row->Random.empty());
    }
    return !IsExp(reward, EnumResourcePoint::CommanderExperiencePoint) &&
           !IsExp(reward, EnumResourcePoint::CommanderOfficerExpPoint);
}
// Whether the enemy could have given anything besides experience.
static bool HadRewards() {
    // Takes the reward list as a pointer to member, so one test serves three tables. A missing row
    // means no rewards.
    const auto in = [](const auto* row, auto rewards) { return row && std::ranges::any_of(row->*rewards, Counts); };
    switch (Enemy().Category()) {
        case EnumCategory::Monster:
            return in(COMMON_MONSTER_INFO::Instance().GetTABLE(KindOf(Enemy())),
                      &COMMON_MONSTER_INFO::tagTABLE::Rewards);
        case EnumCategory::District:
            return in(COMMON_DISTRICT_INFO::Instance().GetDISTRICTBATTLE(KindOf(Enemy())),
                      &COMMON_DISTRICT_INFO::tagDISTRICTBATTLE::Reward);
        case EnumCategory::ForgottenLab:
            return in(COMMON_FORGOTTENLABORATORY_INFO::Instance().GetTABLE(KindOf(Enemy())),
                      &COMMON_FORGOTTENLABORATORY_INFO::tagTABLE::Rewards);
        default:
            return false;
    }
}

void GUI_BattleResult::ShowAll() {
    Show(goWin, HasWon());
    Show(goLose, !HasWon());
    Show(_ResultRoots, !m_param.isLocal);
    const bool isLab = IsLab();
    Show(go_Exp, !isLab);
    Show(btnOk_Normal->button, !isLab);
    go_ForgottenScore.object().setActive(isLab);
    for (const auto* const button : {&btnOk_Forgotten, &btnRetry, &btnNextStage}) button->object().setActive(isLab);
    // ShowRewards, which otherwise decides on this block, isn't called for the laboratory.
    if (isLab) Show(go_RewardRoot, false);
    isLab ? ShowScore() : ShowRewards();
    ShowSquads();
}
void GUI_BattleResult::ShowRewards() {
    const auto gain = [](std::int64_t exp) {
        // A negative sum is shown as zero.
        return "+" + Util::MakeAmountString(std::max<std::int64_t>(exp, 0), {.fullset = false});
    };
    lbl_OfficerExp->text = gain(m_rewards.officerExp);
    lbl_CommanderExp->text = gain(m_rewards.commanderExp);
    lblContentsTitle->text = Util::Text("COMMON_UI_RESULT_TEXT_2");
    lbl_DamegeTitle->text = Util::Text("COMMON_UI_RESULT_TEXT_1");
    // After a victory the block appears only if there is something in it. After a defeat it
    // appears, with the notice that there is no reward, if the enemy had something to give.
    Show(go_RewardRoot, HasWon() ? !m_rewards.others.empty() : HadRewards());
    Show(go_NoReward, m_rewards.others.empty());
}

// Stars and score

static int DeadOf(const BATTLE_FINISHI_RESULT::Unit& unit) {
    const EnumCategory category = ObjID::GetCategory(unit.ContentID);
    const bool isUsual =
        category == EnumCategory::Soldier || category == EnumCategory::Vehicle || category == EnumCategory::Aircraft;
    // Units of other categories are reported without losses, whatever their properties say.
    return isUsual ? UnitProperties::Of(unit.Properties).DeadUnit : 0;
}
static bool IsWipedOut(const BATTLE_FINISHI_RESULT::HERO_DATA& squad) {
    std::int64_t count = 0, dead = 0;
    for (const auto& unit : squad.unitList) {
        count += unit.Count;
        dead += DeadOf(unit);
    }
    // A squad of 100 soldiers and 50 vehicles is wiped out at 150 dead. An empty unit list also
    // passes, as 0 >= 0.
    return dead >= count;
}
// How the player could have got more stars; empty: no advice.
static std::string AdviceOn(const BATTLE_FINISHI_RESULT& record) {
    constexpr int kNearlyUnhurt = 70;
    const EnumCategory enemy = Enemy().Category();
    // Elite monsters and other kinds of enemy get no advice. A monster without a table row has the
    // type Invalid and so does get it.
    const bool isTold = enemy == EnumCategory::ForgottenLab ||
                        (enemy == EnumCategory::Monster && MonsterType(Enemy()) != EnumMonsterType::Elite);
    if (!isTold) return {};
    if (!record.bWin || std::ranges::any_of(record.HeroResultData, IsWipedOut)) {
        return Util::Text("COMMON_BATTLE_END_STAR_NOTICE");
    }
    // The limit itself still brings advice: a RemainHP of 70 gives the text, 71 gives none.
    return record.RemainHP > kNearlyUnhurt ? "" : Util::Text("COMMON_BATTLE_END_STAR_NOTICE_01");
}
void GUI_BattleResult::ShowGrade() {
    // A local battle has no graded record, so it leaves before the record is looked at.
    if (m_param.isLocal) return grade.Show(false, 0, "");
    const auto& record = m_param.record;
    grade.ShowAlways(HasWon(), record ? record->ClearGrade : 0, record ? AdviceOn(*record) : "");
}

void GUI_BattleResult::ShowScore() {
    // Past this point a record is certain, because OnOpened sets a stage only with one; the
    // dereference below depends on that.
    if (m_stage == 0) return;
    const auto& stages = COMMON_FORGOTTENLABORATORY_INFO::Instance();
    const auto floor = [](const COMMON_FORGOTTENLABORATORY_INFO::tagTABLE& row) {
        return Util::TextFormat(COMMON_FORGOTTENLABORATORY_INFO::FLOOR_FORMAT_TEXT_KEY, row.FloorNum);
    };
    if (const auto* const row = stages.GetTABLE(m_stage)) {
        lblContentsTitle->text =
            Util::Text(*Format(COMMON_FORGOTTENLABORATORY_INFO::DIFFICULTY_TEXT_KEY_FORMAT, row->LevelOfDifficulty)) +
            " - " + Util::TextFormat("COMMON_FORGOTTEN_LAB_POINT_NAME", floor(*row));
    }
    // The next floor is offered only after a victory, and there is none after the last row. In
    // both cases the remaining two buttons move by the offset.
    const auto* const next = HasWon() ? stages.GetNextTable(m_stage) : nullptr;
    Show(btnNextStage->button, next != nullptr);
    go_ButtonRoot->localPosition = m_buttonsPlace + (next ? Vec3(0) : offsetFor2Button.value);
    if (next) lblNextStage->text = Util::TextFormat("BASE_FORGOTTEN_LAB_NEXTFLOOR", floor(*next));

    const auto& record = *m_param.record;
    const auto known = User::ForgottenLabContainer().GetData(static_cast<std::uint64_t>(m_stage));
    // After a victory the stored record is the new one already.
    const int best = HasWon() ? BattleManager::Info().PrevForgottenRecord : known ? known->ClearScore : 0;
    // A defeat scores 0, however much health was left.
    const int score = HasWon() ? Util::CalcForgottenClearScore(record.RemainHP, record.ClearGrade) : 0;
    const Score& shown = *go_ForgottenScore;
    shown.lbl_ForgottenRecord->text = Util::TextFormat("BASE_FORGOTTEN_LAB_BEST_SCORE_002", best);
    shown.lbl_ForgottenScoreValue->text =
        Util::Text("BASE_FORGOTTEN_LAB_HP_SCORE_001") + " " + Util::GetForgottenStageScoreString(score);
    // The difference carries its own minus sign: against a best of 800, a score of 950 gives 150
    // and 700 gives -100. An equal score leaves the label empty, and exactly one of the three
    // markers below is shown.
    shown.lbl_ForgottenScoreUpValue->text = score == best ? "" : std::to_string(score - best);
    lbl_DamegeTitle->text = Util::Text("MAIL_UI_BATTLE_RESULT");
    Show(shown.go_ForgottenBest, score > best);
    Show(shown.spr_ForgottenScoreUp, score > best);
    Show(shown.spr_ForgottenScoreDown, score < best);
    Show(shown.spr_ForgottenScoreNothing, score == best);
}

// The squads that fought

struct FoughtSquad {
    struct Units {
        ObjID id;
        int dead = 0;
    };
    ShownHero hero;
    HeroUseStateData state = {};
    std::vector<Units> units = {};
};
static std::vector<FoughtSquad> SquadsOf(const BATTLE_FINISHI_RESULT& record) {
    std::vector<FoughtSquad> squads;
    for (const auto& hero : record.HeroResultData) {
        FoughtSquad& squad = squads.emplace_back(
            FoughtSquad{{KindOf(hero.id), static_cast<std::int32_t>(hero.Level), {hero.AwakeLv, hero.AwakenPiece}},
                        Util::MakeHeroUseState(hero.state)});
        // Keeps the server's order of units, with losses counted by the same rule as in the
        // advice.
        for (const auto& unit : hero.unitList) squad.units.push_back({ObjID(unit.ContentID), DeadOf(unit)});
    }
    return squads;
}
static std::vector<FoughtSquad> SquadsOnField() {
    std::vector<std::pair<int, std::vector<Ptr<BattleUnitData>>>> squads;  // by squad number, in the order found
    // Rebuilds the player's squads from single units, since without a record there is no list of
    // them. Units of other players or with an invalid squad number are left out.
    for (const auto& [id, unit] : BattleContainer::Instance().GetAllUnits()) {
        const bool isOwn =
            unit->PlayerID == BattleManager::Info().PlayerID && BattleContainer::IsValidSquadIndex(unit->SquadIndex);
        if (!isOwn) continue;
        auto squad = std::ranges::find(squads, unit->SquadIndex, [](const auto& each) { return each.first; });
        if (squad == squads.end()) squad = squads.insert(squad, {unit->SquadIndex, {}});
        const auto sameContent = [&](const Ptr<BattleUnitData>& other) {
            return other->UnitID.ContentID() == unit->UnitID.ContentID();
        };
        // A squad may field many units of the same content, and one of them is enough for its
        // slot.
        if (std::ranges::none_of(squad->second, sameContent)) squad->second.push_back(unit);
    }
    std::vector<FoughtSquad> shown;
    for (auto& [index, units] : squads) {
        const auto isHero = [](const Ptr<BattleUnitData>& unit) {
            return unit->UnitID.Category() == EnumCategory::Hero;
        };
        const auto hero = std::ranges::find_if(units, isHero);
        // A squad is shown under its hero, so one without a hero unit is dropped.
        if (hero == units.end()) continue;
        // The unit on the field supplies only an awakening level, so the piece count takes the
        // table's default.
        const Util::HeroStep step{static_cast<std::int32_t>((*hero)->AwakenLevel),
                                  COMMON_HERO_GRADE_INFO::BATTLE_DEFAULT_PIECE};
        FoughtSquad& squad =
            shown.emplace_back(FoughtSquad{{KindOf((*hero)->UnitID), static_cast<std::int32_t>((*hero)->Level), step}});
        // Sorts by descending KIND, so the highest come first and survive if there are more units
        // than slots.
        std::ranges::stable_sort(units, std::greater(), [](const auto& unit) { return unit->UnitID.KIND(); });
        for (const auto& unit : units) {
            // The hero has a slot of its own. The dead count stays 0, so these units show no
            // losses.
            if (!isHero(unit)) squad.units.push_back({unit->UnitID});
        }
    }
    return shown;
}
static void ShowSquad(const GUI_BattleResult::Squad& place, const FoughtSquad& squad) {
    place.wrapper_Hero->Show(squad.hero, {.use = squad.state});
    GUI_HeroSlot& hero = place.wrapper_Hero->wrapper->SLOT();
    hero.SetDimmed(false);
    hero.ShowTierSprite(false);
    hero.ShowLevel(false);
    hero.ShowTypeStatus(false);
    for (std::size_t i = 0; i < place.slot_Units.size(); ++i) {
        // Surplus slots are hidden, which also clears those filled by an earlier result. Units
        // beyond the last slot aren't shown.
        place.slot_Units.objectAt(i).setActive(i < squad.units.size());
        if (i >= squad.units.size()) continue;
        const auto& [id, dead] = squad.units[i];
        place.slot_Units[i].wrapper_Unit->Show(id, {.onlyPortrait = true});
        Label* const losses = place.slot_Units[i].lbl_DeadCount;
        // No losses give a white number without a sign; one or more give a red number with a
        // minus.
        losses->text = (dead < 1 ? "" : "-") + Util::MakeAmountString(dead, {.fullset = true});
        Util::LabelColorTo(losses, dead < 1 ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);
    }
}
void GUI_BattleResult::ShowSquads() {
    const std::vector<FoughtSquad> squads = m_param.record ? SquadsOf(*m_param.record) : SquadsOnField();
    for (std::size_t i = 0; i < icons_Heroes.size(); ++i) {
        icons_Heroes.objectAt(i).setActive(i < squads.size());
        if (i < squads.size()) ShowSquad(icons_Heroes[i], squads[i]);
    }
}

// Rewards and buttons appear one after the other

Routine GUI_BattleResult::Direct() {
    constexpr int kWithEffect = 7;
    constexpr double kBetween = 0.2;
    co_await Play(anim, HasWon() ? "fx_ui_battleresult_win_left" : "fx_ui_battleresult_loes_left");
    int shown = 0;
    // Loops over a copy, because the routine pauses between tiles and another opening would
    // replace m_rewards meanwhile.
    for (const ObjID& reward : std::vector(m_rewards.others)) {
        // Indexes 0 to 6 get the effect, so the eighth tile and later ones appear without it.
        const bool hasEffect = shown++ < kWithEffect;
        sheet_Reward->AddItem<RewardTileBlock>({.reward = reward,
                                                .effect = hasEffect ? "FX_UI_REWARDS_BATTLERESULT" : "",
                                                .state = hasEffect ? "gui_itemslot_battleresult" : ""});
        co_await seconds(kBetween);
    }
    const auto& record = m_param.record;
    // Only the first-buff victory over a normal monster opens the rank window. It shows the
    // RatingReward that was kept out of the tiles, and the buttons wait until it has closed.
    if (record && record->bWin && record->bFirstBuff && MonsterType(record->FirstID) == EnumMonsterType::Normal) {
        std::vector<ObjID> rewards = record->RatingReward;
        SortRewards(rewards);
        co_await Closed(Open<GUI_RankRecordPopup>({record->FirstID, std::move(rewards)}));
    }
    if (m_stage == 0) {
        btnOk_Normal->animator->play("fx_ui_battleresult_button_ok_active");
    } else {
        btnNextStage->animator->play("fx_ui_battleresult_button_nextstage_active");
        btnRetry->animator->play("fx_ui_battleresult_button_retry_active");
        btnOk_Forgotten->animator->play("fx_ui_battleresult_button_ok_active");
    }
}

// The way back

void GUI_BattleResult::OnClickOK() {
    if (BattleManager::BattleType() == EnumBattle::BATTLE_DISTRICT) {
        // The trigger is told where the player would go back to: the field if the battle was
        // entered from there, otherwise the territory.
        const StageType goal =
            GameFlow::StageBefore() == StageType::StageField ? StageType::StageField : StageType::StageTerritory;
        const bool isStoryNext = TriggerEventManager::Instance().UpdateClientTriggerEvent(
            EnumMissionCategory::DistrictFinish, Enemy().KIND(), {}, goal);
        // When a story event follows, the windows are closed here and the usual return is left
        // out.
        if (isStoryNext) return GuiScene()->CloseAllWindowExceptMainScreenWindows();
    }
    // For a district m_stage is 0, so this is a plain return.
    GoToLab(m_stage, false);
}
void GUI_BattleResult::OnClickNextStage() {
    const auto* const next = COMMON_FORGOTTENLABORATORY_INFO::Instance().GetNextTable(m_stage);
    // Without a further row the same stage is offered again.
    GoToLab(next ? next->KIND : m_stage, true);
}
bool GUI_BattleResult::OnKeyDown(Key key) {
    if (key != Key::Escape) return false;
    GoToLab(m_stage, false);
    return true;
}
void GUI_BattleResult::GoToLab(std::int64_t stage, bool choosesSquads) {
    if (stage == 0) return ReturnFromBattle();
    // Captures copies of the two values and nothing of the window, so it doesn't depend on the
    // window still existing.
    ReturnFromBattle([stage, choosesSquads] {
        auto& history = HistoryManager::Instance();
        history.Push_History<GUI_ForgottenlaboratoryWindow>(GUI_ForgottenlaboratoryWindow::PARAM{stage});
        // The departure window goes on top of the laboratory window. If no departure can be
        // prepared, the laboratory alone is pushed.
        const auto departure = choosesSquads ? PrepareDeparture(ForgottenLabDeparture{stage}) : std::nullopt;
        if (departure) history.Push_History<GUI_SquadDepartureWindow>(*departure);
        history.SetReserve([&history] { history.UndoUIHistory(); });
    });
}

static const Named<GUI_BattleResult> s_named;

}  // namespace game
