/*
 * Takes one skill at a time from aiming to firing, with the shared s_aiming as its state.
 * PrepareSkill creates the controller, touches or the library's choice give it its targets, and
 * Fire sends these to BattleAPI. ClearSkillController then lets the controller go, at once or
 * after a delay during which it still blocks the next skill. Press serves the player's taps and
 * RequestUseAutoSkill the choices of the library; both lead to PrepareSkill. The pause that
 * PrepareSkill begins is lifted by Fire or ClearSkillController, so each way out of aiming has to
 * go through one of them.
 */
#include "world/battle/BattleSkillManager.h"

#include <algorithm>
#include <array>
#include <memory>
#include <span>
#include <vector>

#include "core/events/Raise.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "engine/Frame.h"
#include "events/BattleEvents.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleScreen.h"
#include "world/battle/ExploreStage.h"
#include "world/battle/SkillController.h"
#include "world/battle/SkillLooks.h"

namespace game {

using Pair = SkillController::Pair;
using Touch = SkillController::Touch;

namespace {
// There are three states: no controller, a controller that is being aimed, and one that has fired
// and lingers. The flags mean something only while there is a controller.
struct Aiming {
    std::shared_ptr<SkillController> controller;
    bool isFired = false;  // the skill was fired, and only its place is still shown
    bool hasCutIn = false;
    RoutineHandle autoSkill;       // shows what the library chose
    // The start value lies far enough back that no automatic skill seems to be in progress when a
    // battle begins: at real time 0, the distance is 1000 seconds.
    double autoSkillTime = -1000;  // when the last automatic skill was fired, in real time
};
}  // namespace
static Aiming s_aiming;

// Skills that the player doesn't aim by touch. They don't pause the battle, show no aim and, when
// tapped, are left to the library; only INVOKE_INSTANCE also fires within PrepareSkill.
static bool IsInstance(const BattleSkillRow& skill) {
    return skill.InvokeType == EnumInvokeType::INVOKE_INSTANCE ||
           skill.InvokeType == EnumInvokeType::INVOKE_INSTANCE_APPOINT_POSITION;
}

// Steps of the battle

static void FreeOthers() {
    using Skills = BattleSkillManager;
    Skills::IsUnusable = Skills::IsBlockInputCancel = Skills::IsCancelHeld = Skills::IsForceAutoSkillBattle = false;
    Skills::CheckUnusable = {};
}
void BattleSkillManager::Init() {
    FreeOthers();
    UsedSkills = 0;
}
void BattleSkillManager::Reset() {
    // Comes before the state is emptied, because it needs the controller to announce the end of
    // the selection and the handle to stop the automatic skill.
    ClearSkillController();
    BattleDarkness::End();
    s_aiming = {};
    FreeOthers();
}
static void AskWhetherUsable() {
    using Skills = BattleSkillManager;
    // Without a CheckUnusable function, the skill counts as usable.
    Skills::IsUnusable = Skills::CheckUnusable && Skills::CheckUnusable(s_aiming.controller->HeroID);
}
void BattleSkillManager::Update() {
    // A controller that has fired only lingers, so it gets no more updates and no more checks.
    if (!s_aiming.controller || s_aiming.isFired) return;
    AskWhetherUsable();
    s_aiming.controller->Update();
}

// From aiming to firing

static void Fire();

bool BattleSkillManager::PrepareSkill(const ObjID& heroID, const ObjID& squadID, const BattleSkillRow& skill) {
    if (heroID.IsEmpty() || squadID.IsEmpty()) return false;
    // The new controller is made before the old one is dropped, so a failure leaves the current
    // aim as it was.
    auto controller = SkillController::Create(heroID, squadID, skill);
    if (!controller) return false;
    if (s_aiming.controller) ClearSkillController();
    s_aiming.controller = std::move(controller);
    s_aiming.isFired = s_aiming.hasCutIn = IsCancelHeld = false;
    IsUnusable = false;  // Update sets this during aiming; a skill that fires at once isn't checked
    // Has to follow ClearSkillController above, which lifts this same pause.
    if (!IsInstance(skill)) BattleManager::SetPauseBattle(true, EnumBattlePause::PAUSE_SKILL);
    // Fire may already have cleared the controller when this returns true, so callers must test
    // for it before they use it.
    if (skill.InvokeType == EnumInvokeType::INVOKE_INSTANCE) Fire();
    return true;
}

bool BattleSkillManager::PlaySkillPrepareEffect() {
    if (!s_aiming.controller || IsInstance(s_aiming.controller->Skill)) return false;
    const BattleSkillRow& skill = s_aiming.controller->Skill;
    BattleDarkness::Fade(skill.EnvDarkness);
    Raise(BATTLE_SKILL_SELECT_CHANGED{s_aiming.controller->HeroID, true, skill.KIND});
    // Tested again because whoever receives the event may have cleared the skill.
    if (s_aiming.controller) s_aiming.controller->ShowAim();
    return true;
}

// After the shot, the controller still shows for a while where it went. Until then, no other skill can be used.
static Routine ClearLater(float delay, std::weak_ptr<SkillController> fired) {
    co_await seconds(delay);
    // The weak pointer doesn't prolong the controller's life, and the comparison spares a newer
    // controller that has taken its place during the wait.
    if (!fired.expired() && s_aiming.controller == fired.lock()) s_aiming.controller.reset();
}

// Also works without a controller: the pause is lifted, the light restored and a waiting automatic
// skill stopped in either case. With a delay, the selection ends at once for the listeners, but
// HasSkillData stays true until ClearLater has run.
void BattleSkillManager::ClearSkillController(float deferredDestroySeconds) {
    if (s_aiming.controller) {
        Raise(BATTLE_SKILL_SELECT_CHANGED{s_aiming.controller->HeroID, false, 0});
        BattleScreen::CloseHint();
        if (deferredDestroySeconds > 0) {
            BattleManager::Instance().run(ClearLater(deferredDestroySeconds, s_aiming.controller));
        } else {
            s_aiming.controller.reset();
        }
    }
    BattleManager::SetPauseBattle(false, EnumBattlePause::PAUSE_SKILL);
    BattleDarkness::Fade({1, 1, 1});
    s_aiming.autoSkill.stop();
}

static void Command(SkillController& controller) {
    std::vector<Vec3> starts, dests;
    for (const Pair& pair : controller.Command()) {
        starts.push_back(pair.start);
        // If both points are (2, 0, 1), for example, the destination becomes (2, 0, 1.05).
        dests.push_back(pair.start == pair.dest ? pair.dest + Vec3(0, 0, 0.05f) : pair.dest);  // never of zero length
    }
    // Both lists have the same length, since each pair adds one entry to each; the single count at
    // the end covers both.
    BattleAPI::Battle_Command_SkillHero(&BattleManager::Info().CombatID, &controller.HeroID, &controller.Target,
                                        static_cast<std::int32_t>(controller.Skill.KIND), starts.data(), dests.data(),
                                        static_cast<std::int16_t>(dests.size()));
}

// While skills are unusable, a player who aims by hand may choose again. A skill that can't be used where it was aimed
// is dropped.
static void Fire() {
    // This copy keeps the controller alive to the end of the function, even if a listener of the
    // event below clears the shared one.
    const std::shared_ptr<SkillController> kept = s_aiming.controller;
    SkillController& controller = *kept;
    const bool isUnusable = BattleSkillManager::IsUnusable;
    if (isUnusable && !IsInstance(controller.Skill) && BattleSkillManager::IsSkillCommandable()) {
        return controller.TakeBackLast();
    }
    if (isUnusable || !controller.CanUse()) return BattleSkillManager::ClearSkillController();
    Command(controller);
    // Set before the event is raised, so that its listeners already find the skill fired and no
    // longer cancellable.
    s_aiming.isFired = true;
    ++BattleSkillManager::UsedSkills;
    BattleManager::SetPauseBattle(false, EnumBattlePause::PAUSE_SKILL);
    Raise(BATTLE_SKILL_USE_NOTIFY{static_cast<std::int64_t>(controller.HeroID.KIND()), controller.HeroID});
    // A listener may have cleared the skill or prepared another one; a newer one must not be
    // cleared here.
    if (s_aiming.controller == kept) {
        BattleSkillManager::ClearSkillController(controller.Skill.DeferrdControllerDestroy);
    }
}

bool BattleSkillManager::HasSkillData() {
    return s_aiming.controller != nullptr;
}
bool BattleSkillManager::IsAiming() {
    return s_aiming.controller && !s_aiming.isFired;
}
bool BattleSkillManager::CanCancel() {
    return IsAiming() && IsSkillCommandable() && !IsBlockInputCancel;
}
bool BattleSkillManager::SkillProgressing() {
    // Covers the controller that lingers after a shot as well as an automatic skill that waits or
    // has just fired.
    return (s_aiming.controller && s_aiming.isFired) || IsAutoSkillControllerInProgress();
}
EnumInvokeType BattleSkillManager::GetInvokeType() {
    return s_aiming.controller ? s_aiming.controller->Skill.InvokeType : EnumInvokeType::INVOKE_INVALID;
}
std::optional<ObjID> BattleSkillManager::GetSquadID() {
    return s_aiming.controller ? std::optional(s_aiming.controller->SquadID) : std::nullopt;
}
std::optional<std::pair<Vec3, Vec3>> BattleSkillManager::GetGuideEffectPos() {
    const auto line = s_aiming.controller ? s_aiming.controller->GuideLine() : std::nullopt;
    return line ? std::optional(std::pair(line->start, line->dest)) : std::nullopt;
}
void BattleSkillManager::TryShowSkillCutIn() {
    // The exchange sets the flag and returns its old value, so a second call for the same skill
    // stops here. PrepareSkill resets it for the next one.
    if (!s_aiming.controller || std::exchange(s_aiming.hasCutIn, true)) return;
    BattleScreen::ShowSkill({.hero = s_aiming.controller->HeroID});
}

// Touches

static SkillController* Aimed() {
    // Null whenever touches don't belong to the skill, which includes skills that the library
    // aims; the touch handlers then return false and leave the touch to the camera.
    return s_aiming.controller && !s_aiming.isFired && BattleSkillManager::IsSkillCommandable()
               ? s_aiming.controller.get()
               : nullptr;
}
static bool Answer(Touch touch) {
    // The touch that completes the aim fires at once and counts as used, whatever Fire decides.
    if (touch == Touch::Complete) Fire();
    return touch != Touch::Passed;
}
bool BattleSkillManager::OnClickProc(const Ray& ray, unsigned layers) {
    SkillController* const aimed = Aimed();
    return aimed && Answer(aimed->OnClick(ray, layers));
}
bool BattleSkillManager::OnPressProc(bool isPressed, const Ray& /*ray*/, unsigned /*layers*/) {
    SkillController* const aimed = Aimed();
    return aimed && Answer(aimed->OnPress(isPressed));
}
bool BattleSkillManager::OnDragProc(bool /*isMultiTouch*/, Vec2 /*delta*/) {
    SkillController* const aimed = Aimed();
    return aimed && Answer(aimed->OnDrag());
}
bool BattleSkillManager::OnDragEndProc(bool /*isMultiTouch*/) {
    SkillController* const aimed = Aimed();
    if (!aimed) return false;
    // A blocked cancel button discards the held state first, so that the end of the drag goes to
    // the controller as usual.
    if (IsBlockInputCancel) IsCancelHeld = false;
    if (!IsCancelHeld) return Answer(aimed->OnDragEnd());
    // The finger was let go on the cancel button: the skill is dropped, and the touch isn't
    // reported as used.
    ClearSkillController();
    return false;
}

// Which heroes can fire

static BattleContainer& Container() {
    return BattleContainer::Instance();
}
static bool IsGoingOn() {  // the battle is on, and the player takes part in it
    return !BattleManager::IsReplayMode() && BattleManager::IsPlaying() &&
           !BattleAPI::Battle_IsGameOver(&BattleManager::Info().CombatID);
}

bool BattleSkillManager::CanUseSkill(const BattleUnitData& hero) {
    const ObjID& player = BattleManager::Info().PlayerID;
    if (hero.IsStateSilence || !Container().IsAliveSquad(hero.Side(), player.DatabaseID(), hero.SquadID)) return false;
    // Outside explore battles, a hero needs his own full gauge. In explore battles, the leader's
    // squad needs no points, while others are measured against the points the player's heroes
    // share: with a SkillPointMax of 4, 3 points are too few and 4 suffice.
    if (!BattleManager::IsExploreBattle()) return hero.SkillInfo && hero.SkillInfo->IsFull();
    return hero.IsLeaderSquad ||
           (hero.SkillInfo && Container().GetPlayerCommonSkillPoint(player).cur >= hero.SkillInfo->SkillPointMax);
}

bool BattleSkillManager::CanUseSkill_SummonSkillApplyPosition(const BattleSkillRow& skill) {
    if (!skill.ContentID.IsUnit() || skill.ApplySquadValue != EnumApplyType::APPLY_APPOINT_POSITION) return true;
    const auto taken = Container().GetTeamAliveSummonUnitPosIndexList(TeamSide::TEAM_SIDE_ATTACKER);
    // One occupied place is enough to refuse: with the places 2 and 3 wanted and 3 taken, the
    // answer is false.
    return std::ranges::none_of(skill.ApplySquadValueParams,
                                [&](int place) { return std::ranges::find(taken, place) != taken.end(); });
}

bool BattleSkillManager::HaveSkillRemainCoolTime(const ObjID& squadID, std::int32_t skillKind) {
    const auto hero = Container().FindHeroUnitDataBySquadID(BattleManager::GetPlayerTeamSide(), squadID);
    // False is also the answer where the question doesn't apply, such as after the battle or while
    // another skill is held, so it doesn't prove that the hero is ready.
    if (!hero || hero->UnitID.Category() != EnumCategory::Hero || !IsGoingOn() || HasSkillData()) return false;
    std::int16_t remains = 0;
    BattleAPI::Battle_HaveSkillRemainCoolTime(&BattleManager::Info().CombatID, &hero->UnitID, &skillKind, &remains);
    return remains > 0;
}

std::string_view BattleSkillManager::Press(const BattleUnitData& hero) {
    if (!BattleManager::IsPlaying() || BattleManager::IsReplayMode()) return {};
    Raise(GameEvent::ID::BATTLE_CONTROL);
    // SkillProgressing is tested before HasSkillData, so a second tap can drop a skill that is
    // being aimed but not one that has fired or is about to fire by itself.
    if (ExploreStage::IsExplore() || !IsPauseCombatAutoSkill() || SkillProgressing()) return {};
    if (HasSkillData()) {
        if (!IsBlockInputCancel) ClearSkillController();
        return {};
    }
    constexpr std::string_view kTooEarly = "BATTLE_UI_SKILL_COOLTIME";
    const BattleSkillRow* const skill = hero.Skill();
    if (!skill) return {};
    // Only silence gets a text; a gauge that isn't full or a dead squad is passed over without
    // one.
    if (!CanUseSkill(hero)) return hero.IsStateSilence ? kTooEarly : std::string_view();
    if (HaveSkillRemainCoolTime(hero.SquadID, static_cast<std::int32_t>(skill->KIND))) return kTooEarly;
    if (!CanUseSkill_SummonSkillApplyPosition(*skill)) return "E_EXPLORE_SKILL_ALREADY_USE";
    // The player aims only skills that need it, and only if he has chosen to. For the rest, the
    // library picks the target, and a refusal becomes the error text.
    if (IsSkillCommandable() && !IsInstance(*skill)) {
        if (PrepareSkill(hero.UnitID, hero.SquadID, *skill)) PlaySkillPrepareEffect();
        return {};
    }
    return RequestUseAutoSkill(hero.SquadID) ? std::string_view() : "COMMON_SYSTEM_MESSAGE_SKILL_TARGET_ERROR";
}

// Heroes that fire by themselves

bool BattleSkillManager::IsPauseCombatAutoSkill() {
    return BattleManager::IsExploreBattle() ? LocalData::PauseCombatAutoSkill_ExploreBattle
                                            : LocalData::PauseCombatAutoSkill;
}
bool BattleSkillManager::IsSkillCommandable() {  // in explore battles the player always aims
    return IsPauseCombatAutoSkill() && (BattleManager::IsExploreBattle() || LocalData::BattleSkillCommandable);
}
bool BattleSkillManager::IsAutoSkillControllerInProgress() {
    // Keeps the skill in progress for a moment after the shot: one fired at 10 seconds counts
    // until 10.225.
    return s_aiming.autoSkill || frame().realTime - s_aiming.autoSkillTime < 0.225;
}

namespace {
struct Choice {  // what the library has chosen
    Ptr<BattleUnitData> hero;
    ObjID target = {};
    std::vector<Pair> pairs = {};
};
}  // namespace
// Empty if there is no hero, the unit isn't of the category Hero, or the library reports no
// result; callers can therefore pass what a failed search returned.
static std::optional<Choice> AskLibrary(const Ptr<BattleUnitData>& hero) {
    if (!hero || hero->UnitID.Category() != EnumCategory::Hero) return {};
    Choice choice{hero};
    std::array<Vec3, 5> starts{}, dests{};
    std::int32_t skillKind = 0;
    std::int16_t count = 0, result = 0;
    BattleAPI::Battle_QuerySkillAITarget(&BattleManager::Info().CombatID, &hero->UnitID, &choice.target, &skillKind,
                                         starts.data(), dests.data(), &count, &result);
    if (result <= 0) return {};
    // The arrays have room for five pairs, so the count is capped: 7 would be read as 5.
    for (int i = 0; i < std::min<int>(count, starts.size()); ++i) choice.pairs.push_back({starts[i], dests[i]});
    return choice;
}

static void FireChoice() {
    // Emptied first, because Fire can lead to ClearSkillController, which stops the routine it
    // finds here, and this function may be running inside that very routine.
    s_aiming.autoSkill = {};
    s_aiming.autoSkillTime = frame().realTime;
    Fire();
}
static Routine FireChoiceLater() {  // in real time: the battle is paused meanwhile
    co_await realSeconds(1);
    FireChoice();
}
static void Use(const Choice& choice) {
    using Skills = BattleSkillManager;
    const BattleUnitData& hero = *choice.hero;
    const BattleSkillRow* const skill = hero.Skill();
    if (!skill || !Skills::PrepareSkill(hero.UnitID, hero.SquadID, *skill)) return;
    // An INVOKE_INSTANCE skill has already been fired by PrepareSkill, or dropped, and takes no
    // target any more.
    if (!s_aiming.controller || s_aiming.isFired) return;
    // The aim is shown for a second only if the player fires the skills himself and this one is
    // aimed. Otherwise it fires in the same call, which also ends the pause before a frame can
    // pass.
    const bool isShown = Skills::IsPauseCombatAutoSkill() && Skills::PlaySkillPrepareEffect();
    s_aiming.controller->TakeTarget(choice.target, choice.pairs);
    if (isShown) {
        s_aiming.autoSkill = BattleManager::Instance().run(FireChoiceLater());
    } else {
        FireChoice();
    }
}

bool BattleSkillManager::RequestUseAutoSkill(const ObjID& squadID) {
    // HasSkillData keeps automatic skills from replacing one that the player is aiming or that
    // still lingers.
    if (BattleManager::IsGlobalPVP() || !IsGoingOn() || ExploreStage::IsExplore() || HasSkillData()) return false;
    const TeamSide side = BattleManager::GetPlayerTeamSide();
    const auto heroes = squadID.IsEmpty()
                            ? Container().GetPlayerSquadHeros(side, BattleManager::Info().PlayerID)
                            : std::vector<Ptr<BattleUnitData>>{Container().FindHeroUnitDataBySquadID(side, squadID)};
    for (const Ptr<BattleUnitData>& hero : heroes) {
        // At most one skill is used in each call, that of the first hero for whom the library has
        // a choice. True tells that there was a choice, not that the skill went off.
        if (const auto choice = AskLibrary(hero)) {
            Use(*choice);
            return true;
        }
    }
    return false;
}

}  // namespace game
