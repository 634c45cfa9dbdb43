/*
 * Runs a match at the machine gun from the covered screen to the reward, and answers questions
 * about it from elsewhere. The state lives in the singleton MachineGunMode, which the static
 * functions reach through Mode(), with defaults when there is none. The routine Match sets up
 * camera, weapon and targets, waits until isOver is set or the time is up, and then shows or
 * requests the reward. Targets report back through OnUnitKilled and OnDrumDestroyed, and the death
 * of the last enemy ends the match. Starting, restarting and leaving all go through Clear, which
 * stops the routines and removes what the match has made.
 */
#include "world/modes/MachineGunViewManager.h"

#include <algorithm>
#include <cmath>

#include "core/SceneChangeManager.h"
#include "core/TMonoSingleton.h"
#include "core/Windows.h"
#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "core/events/Raise.h"
#include "core/math/Random.h"
#include "core/time/GameTimer.h"
#include "data/assets/MakeModel.h"
#include "data/settings/GamePath.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "events/PlayEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/heroes/ModeHero.h"
#include "model/player/ResourcePointContainer.h"
#include "net/NetGame.h"
#include "requests/Battles.h"
#include "requests/FunnelLog.h"
#include "ui/modes/GUI_MachineGun.h"
#include "ui/modes/GUI_NanoKilledPopup.h"
#include "ui/system/HistoryManager.h"
#include "world/camera/CamComponent_Territory.h"
#include "world/camera/CameraPositionAttach.h"
#include "world/camera/GameCameraController.h"
#include "world/modes/CameraComponent_MachineGunView.h"
#include "world/modes/MachineGunTargets.h"
#include "world/modes/ModeGuide.h"
#include "world/modes/SniperViewManager.h"
#include "world/sound/SoundManager.h"

namespace game {

static constexpr std::string_view kHider = "MachineGunViewManager";
static constexpr std::int64_t kHelicopter = 26004;
static constexpr double kFalls = 1.8;
enum GunStep : std::int64_t { Entered = 400960, Left = 302230 };

static const COMMON_MACHINEGUNMODE& Table() {
    return COMMON_MACHINEGUNMODE::Instance();
}

// One match. Everything that hangs below its object ends with it.
class MachineGunMode final : public TMonoSingleton<MachineGunMode> {
public:
    MachineGunViewManager::Score score;
    // Called once after the view has been left through CloseMachinGunView; a restart keeps it.
    std::function<void()> left;
    std::int64_t kind = 0;
    // Taken when the match ends and before the reward is requested, so that AskAgain can tell
    // whether the reward has been credited since.
    std::int64_t levelBefore = 0, pointsBefore = 0;
    TimeSpan ends{};  // on the game's clock, which goes on while the player is in another app
    float secondsLeft = 0;
    int bullets = 0, damage = 1;
    // The enemies still alive, and the burnt remains laid out so far.
    int enemies = 0, remains = 0;
    // isOpened spans restarts, so Clear leaves it alone. isPlaying covers just the time in which
    // the match runs, and isOver is a request to end it that Match picks up.
    bool isOpened = false, isPlaying = false, isOver = false, isReloading = false;
    bool waitsForReward = false;
    float cooled = 0, coolTime = 0;  // for missiles, in seconds
    RoutineHandle match, reload, guide;

    void awake() override;
    void update() override;
    void Begin(std::int64_t mode);
    void Clear();
    Routine Match();
    Routine Reload(float delay);
    Routine RemindSoon();
    void AskForReward();
    void AskAgain();
    void OnReward(const DISPATCH_NANOMODE_REWARD& reward);
    GUI_NanoKilledPopup::PARAM Result(std::vector<ObjID> rewards) const;
    const COMMON_MACHINEGUNMODE::tagMODETABLE* Row() const { return Table().GetMODETABLE(kind); }
    bool IsTutorial() const { return Row() && Row()->TutorialActive; }
    static CameraComponent_MachineGunView* Gun() {
        return dynamic_cast<CameraComponent_MachineGunView*>(GameCameraController::CurCamComponet());
    }

    void SetSurroundings(bool isOpen);

private:
    void HangAtHelicopter(SceneObject& view);
    void Spawn();
    void Arm();
    void BombInTime();
    // These may hang below other objects than this one, so Clear has to destroy them separately.
    Ref<SceneObject> m_helicopter, m_bombers;
    bool m_isBombed = false;
};
// Asking must not create the singleton, so this gives null until InitMachiGunView has made it.
static MachineGunMode* Mode() {
    return MachineGunMode::ValidInstance() ? &MachineGunMode::Instance() : nullptr;
}

bool MachineGunViewManager::IsOpened() {
    return Mode() && Mode()->isOpened;
}
bool MachineGunViewManager::IsPlaying() {
    return Mode() && Mode()->isPlaying;
}
const MachineGunViewManager::Score& MachineGunViewManager::GetScore() {
    static const Score s_none;
    return Mode() ? Mode()->score : s_none;
}
std::int64_t MachineGunViewManager::ModeKind() {
    return Mode() ? Mode()->kind : 0;
}
float MachineGunViewManager::SecondsLeft() {
    return Mode() ? Mode()->secondsLeft : 0;
}

// A match

void MachineGunMode::awake() {
    if (!PreAwake()) return;
    object().layer = Defines::LAYER_C1;
    object().setPosition({-1024, 0, 0});
    Hear(this, &MachineGunMode::OnReward);
    Hear(this, &MachineGunMode::AskAgain, {GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE});  // a new login
}
// Clear comes first, because a routine of the previous match could otherwise go on with the new
// state. The callback in left is not touched.
void MachineGunMode::Begin(std::int64_t mode) {
    Clear();
    score = {};
    kind = mode;
    cooled = coolTime = 0;
    match = run(Match());
}
void MachineGunMode::Clear() {
    for (RoutineHandle* const running : {&match, &reload, &guide}) running->stop();
    // The loop walks over a copy of the list, so that destroying children can't disturb it.
    for (SceneObject* const target : std::vector(object().children())) destroy(*target);
    for (Ref<SceneObject>* const elsewhere : {&m_helicopter, &m_bombers}) {
        if (*elsewhere) destroy(*std::exchange(*elsewhere, nullptr));
    }
    enemies = remains = 0;
    isPlaying = isOver = isReloading = waitsForReward = m_isBombed = false;
}

static std::int64_t Level() {
    const auto tower = User::BuildingContainer().FindBuilding(eBuildingKind::MACHINEGUNMODE);
    return tower ? tower->BuildingLevel : 0;
}
static std::int64_t Points() {
    return User::ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderNaNoModePoint);
}
// Clear can stop this routine at any of its waits, so whatever must be undone is kept in members
// and not in locals. Without a table row the time limit is 0: the match ends right after the
// opening second, without a result.
Routine MachineGunMode::Match() {
    co_await SceneChangeManager::Covered();
    const auto* const row = Row();
    const int limit = row ? row->TimeLimit : 0;
    secondsLeft = static_cast<float>(limit);
    // The clock starts here, before the gun is raised: of a limit of 60 seconds, about 59 are left
    // when the player can shoot.
    ends = GameTimer::CalcExpectedTime(GameTimer::ConvertFromSecond(limit));
    // The camera has to be on before Arm, which looks it up to pass on the fire rate.
    auto& gun = GameCameraController::TurnOnCamera<CameraComponent_MachineGunView>();  // lowered and unlocked again
    GameCameraController::SetPosition(gun.BasePos, HeightCorrection::NONE, true);
    HangAtHelicopter(gun.object());
    Arm();
    // A restart finds the surroundings already changed and skips this.
    if (!isOpened) {
        HistoryManager::Instance().ClearUIStack();
        Windows::CloseAll();
        SetSurroundings(true);
    }
    Spawn();
    // Set after the targets exist; from here on update counts the time and kills can end the
    // match.
    isPlaying = true;
    Windows::Open<GUI_MachineGun>({kind});
    ModeGuide::Begin({Util::Text("COMMON_NANO_CONTROL_GUIDE_01")});
    co_await seconds(1);
    MachineGunViewManager::ZoomMode(true);

    // update lowers secondsLeft, and EndMachineGunMode sets isOver.
    co_await until([this] { return isOver || secondsLeft <= 0; });
    isPlaying = false;
    levelBefore = Level();
    pointsBefore = Points();
    if (Gun()) Gun()->CloseMachineGunView();
    guide.stop();
    ModeGuide::End();
    if (!row) co_return;
    co_await seconds(row->FinishDelayTime);
    // A tutorial shows the rewards of its table row without asking the server, and OnReward
    // ignores answers for it.
    if (row->TutorialActive) {
        Windows::Open<GUI_NanoKilledPopup>(Result({row->Rewards.begin(), row->Rewards.end()}));
    } else {
        AskForReward();
    }
}
void MachineGunMode::AskForReward() {
    waitsForReward = true;
    // Points are rounded up, as in Result, so 12.1 is sent and shown as 13.
    SendHandle::SendGS_MACHINEGUN_MODE_REWARD_REQ(kind, static_cast<std::int64_t>(std::ceil(score.points)),
                                                  score.bossPoints, score.kills, MachineGunViewManager::SecondsLeft(),
                                                  bullets);
}
// The request may have been lost with the connection, or only its answer: then the player has the points already.
void MachineGunMode::AskAgain() {
    const bool isAsked = NetGame::Instance().Requests().Waits(ePACKET_ID::GS_MACHINEGUN_MODE_REWARD_REQ);
    // Nothing to do if no answer is awaited, or if the request is still waiting to be answered.
    if (!waitsForReward || isAsked) return;
    // A changed level or amount of points means that the reward has arrived. A match without
    // points would change neither, so it counts as rewarded rather than being asked for again. The
    // result then opens with an empty list of rewards.
    const bool isRewarded = score.points == 0 || Level() != levelBefore || Points() != pointsBefore;
    isRewarded ? OnReward({}) : AskForReward();
}
GUI_NanoKilledPopup::PARAM MachineGunMode::Result(std::vector<ObjID> rewards) const {
    return {.m_MonsterCount = score.kills,
            .m_ModeKIND = kind,
            .m_Point = static_cast<std::int64_t>(std::ceil(score.points)),
            .m_PreLv = levelBefore,
            .m_PreExp = pointsBefore,
            .m_Rewards = std::move(rewards)};
}
void MachineGunMode::OnReward(const DISPATCH_NANOMODE_REWARD& reward) {
    const bool isOfThisMatch = isOpened && !isPlaying;  // a late answer may come during the next one
    if (!isOfThisMatch || !Row() || IsTutorial()) return;
    waitsForReward = false;
    Windows::Open<GUI_NanoKilledPopup>(Result(reward.RewardList));
}

// The view follows the helicopter if its asset has a movement for it.
void MachineGunMode::HangAtHelicopter(SceneObject& view) {
    SceneObject& helicopter =
        MakeModel(GamePath::eAssetType::EFFECT, "fx_territory_nanohelicopter", GameCameraController::LocalMoveRoot());
    m_helicopter = helicopter;
    helicopter.localPosition = {0, 0, 0};
    for (auto* const lead : helicopter.getAll<CameraPositionAttach>()) {
        lead->SetInit(view, "fx_territory_nanohelicopter_move");
    }
}

// Each thing changed on opening has its counterpart on closing, so both directions stay together
// here. Hiding and showing must use the same key, kHider.
void MachineGunMode::SetSurroundings(bool isOpen) {
    isOpened = isOpen;
    if (isOpen) {
        SoundManager::Play_SFX(kHelicopter);
        SniperViewManager::HideSniperHeadUp();
    } else {
        SoundManager::Stop_SFX(kHelicopter);
        SniperViewManager::ShowSniperHeadUp();
    }
    SniperViewManager::EnableSniperUnit(!isOpen);
    if (!isOpen) Windows::Close("GUI_MachineGun");
    Windows::HideMainMenu(kHider, isOpen);
    Windows::HidePlates(kHider, isOpen);
    const std::string_view music = isOpen ? Defines::BGM_MACHINE_GUN : "";
    Raise(isOpen ? GameEvent::ID::GUI_OPEN : GameEvent::ID::GUI_CLOSE, USE_BGM_EVENT{{music, 0.3f, 0.3f, 0.5f, true}});
    Raise(GameEvent::ID::UI_MACHINEGUN_OPEN_STATE);
}

void MachineGunViewManager::InitMachiGunView(std::int64_t kind, std::function<void()> left) {
    // Instance() creates the singleton if needed, which makes Mode() valid on the next line.
    MachineGunMode::Instance().left = std::move(left);
    Mode()->Begin(kind);
    Util::SendFunnelLog(Entered);
}
void MachineGunViewManager::ReStartMachinGunView(std::int64_t kind) {
    if (Mode()) Mode()->Begin(kind);
}
// The targets go at once, but camera and windows change in the middle of the fade. isOpened stays
// true until then.
void MachineGunViewManager::CloseMachinGunView() {
    if (!IsOpened()) return;
    const Score& score = GetScore();
    // Clear keeps the score, which is reset by Begin.
    Util::SendFunnelLog(Left, {static_cast<std::int64_t>(score.seconds), score.kills, score.drums});
    Mode()->Clear();
    ModeGuide::End();
    SceneChangeManager::PlayScreenFadeInOut({.m_MiddleCB = [] {
        // ResetMachineGunMode may have closed the view during the fade; then there is nothing left
        // to do.
        if (!IsOpened()) return;
        auto& home = GameCameraController::TurnOnCamera<CamComponent_Territory>();
        GameCameraController::SetPosition(home.StartPos(), HeightCorrection::NONE, true);
        Mode()->SetSurroundings(false);
        Windows::OpenMainScreen();
        // The callback is taken out before it is called, so it may itself open a new match with a
        // callback of its own.
        if (const auto left = std::exchange(Mode()->left, nullptr)) left();
    }});
}
// The abrupt way out: no fade, and the callback is dropped without being called.
void MachineGunViewManager::ResetMachineGunMode() {
    if (!Mode()) return;
    Mode()->Clear();
    Mode()->left = nullptr;
    if (IsOpened()) Mode()->SetSurroundings(false);
}
void MachineGunViewManager::EndMachineGunMode() {
    // This sets a flag and no more; Match notices it and winds the match up, so callers may be in
    // the middle of handling a kill.
    if (IsPlaying()) Mode()->isOver = true;
}
// Ends the match with a given number of kills, which replaces the score so far. 50 kills at a
// PointRate of 20000 give 100 points.
void MachineGunViewManager::ModeFinish(int kills) {
    if (!IsPlaying()) return;
    Mode()->score.kills = std::clamp(kills, 0, 100);
    Mode()->score.points =
        static_cast<float>(Mode()->score.kills) * static_cast<float>(Mode()->Row()->PointRate) / 10000;
    EndMachineGunMode();
}

// Targets

// Bosses come to few matches.
static bool Comes(std::int64_t enemy, const COMMON_MACHINEGUNMODE::tagMODETABLE& mode) {
    // A BossActiveRate of 30000 becomes 3, so the boss comes if a draw between 0 and 10 is at most
    // 3.
    return enemy < COMMON_MACHINEGUNMODE::BOSS_KIND ||
           RandomBetween(0, 10) <= static_cast<float>(mode.BossActiveRate) / 10000;
}
void MachineGunMode::Spawn() {
    const auto* const row = Row();
    if (!row) return;
    for (const std::int64_t enemy : row->Monster) {
        const auto* const look = Table().GetENEMYTABLE(enemy);
        if (!look || look->UnitAsset.empty() || !Comes(enemy, *row)) continue;
        SceneObject& unit = MakeModel(GamePath::eAssetType::UNIT_TERRITORY, look->UnitAsset, object());
        unit.localPosition = {0, 0, 0};
        if (enemy < COMMON_MACHINEGUNMODE::BOSS_KIND)
            unit.localScale = {1, 1, 1};  // bosses keep the size of their asset
        // An HPRate of 5000 becomes 0.5, which means half as many hit points more.
        unit.getOrAdd<MachineGun_Unit>().OnSpawn(enemy, static_cast<float>(row->HPRate) / 10000);
        // Counts enemies that were really made. One skipped above must not count, or the number
        // would never fall to zero and the match would last until its time is up. Drums are left
        // out, as they needn't be destroyed.
        ++enemies;
    }
    for (const std::int64_t drum : row->ExplosionObject) {
        const auto* const look = Table().GetEXPLOSIONTABLE(drum);
        if (!look || look->UnitAsset.empty()) continue;
        SceneObject& unit = MakeModel(GamePath::eAssetType::UNIT_TERRITORY, look->UnitAsset, object());
        unit.localPosition = {0, 0, 0};
        unit.getOrAdd<MachineGun_Drum>().OnSpawn(drum);
    }
}
void MachineGunViewManager::OnUnitKilled(MachineGun_Unit& unit, bool byBomber) {
    constexpr int kRemains = 20;
    constexpr std::string_view kCries[] = {"sfx_direct_nanovox_01", "sfx_direct_nanovox_02", "sfx_direct_nanovox_03"};
    MachineGunMode* const mode = Mode();
    if (!mode || !mode->Row()) return;
    Score& score = mode->score;
    const auto* const enemy = Table().GetENEMYTABLE(unit.Kind());
    // An enemy worth 200 at a PointRate of 5000 gives 100 points.
    const float points = enemy ? enemy->Point * static_cast<float>(mode->Row()->PointRate) / 10000 : 0;
    if (!byBomber || mode->IsTutorial()) {  // the player gets nothing for what bombers kill
        ++score.kills;
        if (unit.Kind() > COMMON_MACHINEGUNMODE::BOSS_KIND) {
            ++score.bossKills;
            score.bossPoints += static_cast<int>(points);
            score.points += static_cast<float>(score.bossPoints);
        } else {
            score.points += points;
        }
    }
    // At most 20 remains are laid out in a match. They hang below the mode's object, so Clear
    // removes them with the targets.
    if (byBomber && mode->remains < kRemains) {
        ++mode->remains;
        SceneObject& burnt =
            MakeModel(GamePath::eAssetType::UNIT_TERRITORY, "territory_prop_nano_burn_1", mode->object());
        burnt.setPosition(unit.object().position());
        burnt.localRotation = fromEuler({0, RandomBetween(20, 360), 0});
    }
    // The delay leaves time for the death animation.
    destroy(unit.object(), kFalls);
    SoundManager::Play_SFX(kCries[RandomBelow(std::size(kCries))]);
    // Each death counts here, also those by bombers that score nothing.
    if (--mode->enemies == 0) EndMachineGunMode();
}
void MachineGunViewManager::OnDrumDestroyed(MachineGun_Drum& drum) {
    if (Mode()) ++Mode()->score.drums;
    destroy(drum.object(), kFalls);
}

// The gun

// The value with the effect of the hero's skill.
static double Buffed(EnumBuffCategory effect, double base) {
    BuffValue buff;
    // If several skills match, the last one read is applied; they aren't added up.
    for (const ModeSkill& skill : Util::GetModeSkills(COMMON_MACHINEGUNMODE::MACINEGUN_BUFF_HERO, std::array{effect})) {
        buff = BuffContents::Commander.GetBuffValue(skill.property.ContentID());
    }
    return buff.Buff(base);
}
// The weapon row with the number of the mode gives damage and fire rate, with row 1 as the
// fallback. The magazine comes from row 1 in any case, just as in Reload. Without any row the
// damage is 1 and the rate 10. A buffed damage of 12.7 becomes 12.
void MachineGunMode::Arm() {
    const auto* const usual = Table().GetWEAPONTABLE(1);
    const auto* const own = Table().GetWEAPONTABLE(kind);
    const auto* const weapon = own ? own : usual;
    bullets = usual ? usual->ReloadBullet : 0;
    damage = weapon ? static_cast<int>(Buffed(EnumBuffCategory::NanoPower, weapon->Damage)) : 1;
    GameCameraController::Find<CameraComponent_MachineGunView>().InitData(weapon ? weapon->FireRate : 10);
}
int MachineGunViewManager::Bullets() {
    return Mode() ? Mode()->bullets : 0;
}
int MachineGunViewManager::ShotDamage() {
    return Mode() ? Mode()->damage : 1;
}
bool MachineGunViewManager::IsLocked() {
    return MachineGunMode::Gun() && MachineGunMode::Gun()->IsLocked();
}
void MachineGunViewManager::ZoomMode(bool isRaised) {
    constexpr std::int64_t kZoomSound = 25002;
    SoundManager::Play_SFX(kZoomSound);
    if (MachineGunMode::Gun()) MachineGunMode::Gun()->ZoomInOut(isRaised);
}
void MachineGunViewManager::ShotMachinGun() {
    MachineGunMode* const mode = Mode();
    if (!mode) return;
    // A shot without bullets isn't counted and starts reloading instead.
    if (mode->bullets < 1) return ReloadingBullet(0);
    --mode->bullets;
    ++mode->score.bullets;
}
void MachineGunViewManager::ReloadingBullet(float delay) {
    // The exchange sets the flag and tells whether it was set before, so repeated calls during a
    // reload start nothing. Reload or Clear resets it.
    if (!Mode() || std::exchange(Mode()->isReloading, true)) return;
    Mode()->reload = Mode()->run(Mode()->Reload(delay));
}
Routine MachineGunMode::Reload(float delay) {
    co_await seconds(delay);
    // Looked up after the delay, as the camera may have changed meanwhile. The flag must be reset
    // on this way out too, or no later reload could start.
    CameraComponent_MachineGunView* const gun = Gun();
    if (!gun) {
        isReloading = false;
        co_return;
    }
    gun->MachineGunReload([this] {
        const auto* const weapon = Table().GetWEAPONTABLE(1);
        // The magazine is set and not added to: with 3 bullets left and a ReloadBullet of 50 there
        // are 50 afterwards. This happens when the gun calls back, so the count stays as it was
        // until then.
        if (weapon) bullets = weapon->ReloadBullet;
        isReloading = false;
    });
}

// A player who doesn't shoot for a while is told how to.
void MachineGunViewManager::OnCheckPress(bool isPressed, bool isShooting) {
    if (!Mode()) return;
    // Press and release both stop the running reminder, and a release starts a new one. The hint
    // thus needs four seconds without a finger down: a release at 10 seconds and a press at 13
    // show none.
    Mode()->guide.stop();
    if (isPressed) ModeGuide::End();
    if (!isPressed) Mode()->guide = Mode()->run(Mode()->RemindSoon());
    if (auto* const window = Windows::Find<GUI_MachineGun>()) window->ShowAim(isPressed && isShooting);
}
Routine MachineGunMode::RemindSoon() {
    co_await seconds(4);
    if (isPlaying) ModeGuide::Begin({Util::Text("COMMON_NANO_CONTROL_GUIDE_01")});
}

// Missiles and bombers

bool MachineGunViewManager::ShotMissile() {
    constexpr float kAside = 8;
    MachineGunMode* const mode = Mode();
    const auto* const row = Table().GetMISSILETABLE(1);
    CameraComponent_MachineGunView* const gun = MachineGunMode::Gun();
    // The cooling is checked before anything is made, so a refused call changes nothing.
    if (!IsPlaying() || !gun || !row || MissileCooling().left > 0) return false;
    // Two missiles start 8 to either side of the camera and fly to the point the gun is aimed at.
    for (const float side : {-kAside, kAside}) {
        SceneObject& missile = MakeModel(GamePath::eAssetType::EFFECT, row->AssetName, mode->object());
        missile.setPosition(gun->C1->object().position() + Vec3{side, 0, 0});
        missile.getOrAdd<MachineGun_Missile>().OnSpawn(row->KIND, gun->GetShotMissileTargetPos());
        // This also limits the flight of a missile that hits nothing.
        destroy(missile, row->LifeTime);
    }
    // cooled counts up from here in update: with a coolTime of 20 and 5 seconds gone, 15 are left.
    // Begin sets both to zero, so the first missiles of a match are ready at once.
    mode->cooled = 0;
    mode->coolTime = static_cast<float>(Buffed(EnumBuffCategory::NanoCoolTime, row->CoolTime));
    SoundManager::Play_SFX("sfx_battle_common_missile_01");
    return true;
}
MachineGunViewManager::Cooling MachineGunViewManager::MissileCooling() {
    if (!Mode()) return {};
    return {std::max(Mode()->coolTime - Mode()->cooled, 0.0f), Mode()->coolTime};
}
// The time left is read from the clock, while score.seconds and the cooling add up frame times.
// All three stand still unless a match is being played.
void MachineGunMode::update() {
    if (!isPlaying) return;
    const auto delta = static_cast<float>(frame().delta);
    score.seconds += delta;
    secondsLeft = std::max(std::chrono::duration<float>(GameTimer::GetTimeSpanFrom(ends)).count(), 0.0f);
    cooled += delta;
    BombInTime();
}
void MachineGunMode::BombInTime() {
    const auto* const bombers = Row() ? Table().GetBOMBERTABLE(Row()->BomberSkillKIND) : nullptr;
    if (m_isBombed || !bombers || score.seconds < bombers->ActiveTime) return;
    constexpr std::string_view kRun = "fx_territory_nano_bombingrun_01";
    // Set before the planes are made, so that they come once in a match; Clear allows them again.
    m_isBombed = true;
    const auto* const scene = findFirst<MachineGunModeEffectInspector>();
    const bool isPlaced = scene && scene->FX_Boomber_Root;
    // Without a marked place in the scene, the bombers hang below the mode's own object.
    SceneObject& run = MakeModel(GamePath::eAssetType::EFFECT, kRun, isPlaced ? *scene->FX_Boomber_Root : object());
    m_bombers = run;
    run.localPosition = {0, 0, 0};
    // An asset without a bomber gets one on its root, so that there is a blast in any case.
    if (run.getAll<MachineGun_Boomber>().empty()) run.add<MachineGun_Boomber>();
    for (MachineGun_Boomber* const bomber : run.getAll<MachineGun_Boomber>()) bomber->OnSpawn(bombers->KIND);
    run.getOrAdd<Animator>().play(kRun);
}

}  // namespace game
