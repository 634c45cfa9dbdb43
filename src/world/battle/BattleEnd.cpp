/*
 * Judges who won, logs the skills used, and plays the last camera move over the battlefield.
 * GameOverDirection blocks input to the world and holds the camera, glides to a unit whose defeat
 * decided the battle if the player's team won, and then waits a moment. The log, the laboratory's
 * record and the last look take their facts from BattleManager::Info(), so they have to run before
 * BattleManager::Reset empties it.
 */
#include "world/battle/BattleEnd.h"

#include <algorithm>

#include "core/InputBlock.h"
#include "core/Windows.h"
#include "core/jobs/Held.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/rows/IQDT.h"
#include "engine/Frame.h"
#include "model/User.h"
#include "model/base/ForgottenLabContainer.h"
#include "net/proto/INFO_BATTLE.h"
#include "requests/FunnelLog.h"
#include "world/UnitAnimator.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleObject.h"
#include "world/battle/BattleScreen.h"
#include "world/battle/BattleSkillManager.h"
#include "world/camera/GameCameraController.h"

namespace game {

// The attackers are searched first: a user found there is judged as an attacker, whatever the
// defenders' list says.
bool BattleEnd::IsWinner(const ObjID& user, const proto::INFO_BATTLE_RESULT_DATA& result) {
    const auto hasFought = [&user](const auto& troops) {
        return std::ranges::any_of(troops, [&user](const auto& troop) { return ObjID(troop.UserID()) == user; });
    };
    const auto winner = static_cast<TeamSide>(result.WinSide());
    if (hasFought(result.Attacker())) return winner == TeamSide::TEAM_SIDE_ATTACKER;
    return hasFought(result.Defender()) && winner == TeamSide::TEAM_SIDE_DEFENDER;
}

void BattleEnd::SendGameOverLog() {
    const ObjID story = BattleManager::Info().StoryID.ModValues(0, 0);
    if (!story.IsEmpty()) Util::SendFunnelLog(story, {BattleSkillManager::UsedSkills});
}

void BattleEnd::RecordPrevForgotten() {
    // The type is compared directly, so a trial battle, which IsForgottenLab() would accept,
    // records nothing.
    if (BattleManager::BattleType() != EnumBattle::BATTLE_FORGOTTON_LAB) return;
    BattleInfo& battle = BattleManager::Info();
    // Reads the container as it stands now, so the call has to come before this battle's result
    // gets there. A stage without data counts as 0.
    const auto stage = User::ForgottenLabContainer().GetData(battle.StoryID.KIND());
    battle.PrevForgottenRecord = stage ? stage->ClearScore : 0;
}

void BattleManager::CloseBattleUI() {
    if (IsPlaying() || CombatState() == EnumCombatState::Prepare) EndFight();  // the server has ended it first
    BattleEnd::WithdrawQuestion();
    if (IsPauseBattle()) ClearPauseState();  // the player could only end the pause in these windows
    for (const char* const display :
         {"GUI_BattleBottom", "GUI_BattleSuppressionBottom", "GUI_BattleSuppressionTop", "GUI_BattleDamageText",
          "GUI_BattleTopMenu", "GUI_PassiveInfoPopup", "GUI_BattleNotice"}) {
        Windows::Close(display);
    }
}

// The last look at the battlefield

// A unit whose defeat won the battle for the player; null if there is none, or if the battle was lost.
static BattleObject* FindBeaten() {
    if (BattleManager::Info().PlayerTeamID != BattleManager::Info().WinTeamID) return nullptr;
    // The unit looked for belongs to the losers, so an attacking player is shown a defender and
    // the other way round.
    const bool attacks = BattleManager::GetPlayerTeamSide() == TeamSide::TEAM_SIDE_ATTACKER;
    return BattleManager::FindSuccessRelatedBattleObject(attacks ? TeamSide::TEAM_SIDE_DEFENDER
                                                                 : TeamSide::TEAM_SIDE_ATTACKER);
}

// The unit can go away while the routine waits between frames. Its position is therefore read once
// at the start, and the Ref is tested again before the effects.
static Routine GlideTo(Ref<BattleObject> target) {
    constexpr double kGlide = 3, kReward = 2;
    const Curve ease({{0, 0}, {1, 1}});
    const Vec3 from = GameCameraController::CamGroundPosition(), to = target->object().position();
    bool isRewarded = false;
    for (double elapsed = 0; elapsed < kGlide; co_await nextFrame(), elapsed += frame().delta) {
        const float part = ease.at(static_cast<float>(elapsed / kGlide));
        GameCameraController::SetPosition(lerp(from, to, part), HeightCorrection::DEFAULT, true);
        // The exchange is reached only after two seconds and gives false just the first time, so
        // the effects start once. With frames of 0.5 s that is the fifth pass, at 2.0 s.
        if (elapsed < kReward || std::exchange(isRewarded, true)) continue;
        if (!target) continue;
        for (const ObjID& effect : target->Row().GetRewardEffects()) PlayUnitEffect(effect, *target);
    }
}

namespace {
struct WorldBlock {  // lets go however the routine ends
    WorldBlock() { Util::BlockInputToWorld(true); }
    ~WorldBlock() { Util::BlockInputToWorld(false); }
};
}  // namespace

Routine BattleEnd::GameOverDirection() {
    const WorldBlock block;
    const Held held{Hold::Camera};
    BattleScreen::FadeOutBars();
    float pause = 0.5f;
    if (BattleObject* const target = FindBeaten()) {
        const auto* const animator = GetComponentRecursive<UnitAnimator>(target->object());
        // Taken before the glide, as the plain pointer may no longer hold after the co_await. A
        // length of 2 s becomes 4, 6 s stays, 12 s becomes 10; without a unit or an animator the
        // pause is half a second.
        if (animator) pause = std::clamp(animator->Length(), 4.0f, 10.0f);
        if (GameCameraController::CurCamComponet()) co_await GlideTo(target);
    }
    co_await seconds(pause);
}

}  // namespace game
