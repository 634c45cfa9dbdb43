/*
 * Lets targets walk through the home base and handles the player's shots at them. The static
 * functions work on one SniperMode object, which holds the walkers and the routines that wait.
 * Data from the server drives it: a new list of targets spawns walkers, and a change of the
 * bullets can start a reload. A deadly hit is sent to the server and removes its walker at once,
 * without waiting for the answer; `fallen` then keeps an outdated list from bringing it back.
 * Opening and closing the scope happen in the middle of a fade, so their conditions are checked
 * again there.
 */
#include "world/modes/SniperViewManager.h"

#include <algorithm>
#include <map>
#include <set>

#include "core/GameFlow.h"
#include "core/SceneChangeManager.h"
#include "core/TMonoSingleton.h"
#include "core/Windows.h"
#include "core/content/BuffValue.h"
#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "core/events/Raise.h"
#include "data/assets/MakeModel.h"
#include "data/settings/GamePath.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_SNIPERMODE.h"
#include "engine/Cutscene.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/heroes/ModeHero.h"
#include "model/items/InventoryContainer.h"
#include "model/missions/SniperModeContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "requests/Battles.h"
#include "requests/Items.h"
#include "world/camera/CamComponent_Territory.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/TerritoryFocus.h"
#include "world/modes/CameraComponent_SniperView.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/ModeGuide.h"
#include "world/modes/SniperScreen.h"
#include "world/modes/SniperView_Unit.h"
#include "world/sound/SoundManager.h"

namespace game {

static constexpr std::string_view kHider = "SniperViewManager";
static constexpr std::uint64_t kBullets = ObjID::MakeContentID(EnumCategory::Item, Defines::SNIPER_RIFLE_BULLET_KIND);

// Holds the sniper's targets, which walk through the home base. They come and go with the player.
class SniperMode final : public TMonoSingleton<SniperMode> {
public:
    struct Walker {
        Ref<SniperView_Unit> view;
        Ref<Cutscene> way;
    };
    using Key = std::tuple<EnumCategory, std::uint64_t, std::int64_t>;
    std::map<Key, Walker> walkers;  // by KeyOf(unit)
    std::set<Key> fallen;           // the server's list may still have them
    std::function<void()> closed;
    // A count rather than a flag, since several windows can hide the marks at once; they show
    // again only at 0.
    int markHiders = 0;
    // While isHitReported is true, ShotSniper doesn't report a miss. While isReloading is true, no
    // second reload starts.
    bool areUnitsShown = true, areMarksShown = true, isHitReported = false, isReloading = false, isGuided = false;
    RoutineHandle reload, headUpZoom;
    Subscription marksOpening;

    void awake() override;
    void onEnable() override;
    void onDisable() override;
    void Release(const SniperHit& hit);
    Routine Reload(float delay);
    Routine ZoomSoon(std::int64_t kind);
    bool ZoomAt(std::int64_t kind);
    static CameraComponent_SniperView* Scope() {  // null while the player doesn't look through it
        return dynamic_cast<CameraComponent_SniperView*>(GameCameraController::CurCamComponet());
    }

private:
    // The hit points aren't part of the key, so a unit that comes back from a hit with fewer of
    // them still finds its walker.
    static Key KeyOf(const ObjID& unit) { return {unit.Category(), unit.KIND(), unit.Value2()}; }
    void OnTargets();
    void OnBullets();
    void OnCutscene(const CUTSCENE_STATE_CHANGE& change) {
        // The end of a cutscene brings the targets back, unless the player is at the machine gun,
        // where they must stay hidden.
        SniperViewManager::EnableSniperUnit(!change.IsStarted && !MachineGunViewManager::IsOpened());
    }
    Routine SpawnAll();
    void Spawn(const SniperModeObj::Target& target);
    RoutineHandle m_spawn;
};
static SniperMode* Mode() {
    return SniperMode::ValidInstance() ? &SniperMode::Instance() : nullptr;
}

// Targets

void SniperMode::awake() {
    if (!PreAwake()) return;
    object().layer = Defines::LAYER_C1;
    // The ways are children of this object and lie at its origin, so this moves them all. The
    // scope's BasePos has the same x.
    object().setPosition({-1024, 0, 0});
    Hear(this, &SniperMode::OnTargets, {DATA_BASE_INFO_SNIPERMODE::ID});
    Hear(this, &SniperMode::OnCutscene);
    Hear(this, &SniperMode::OnBullets,
         {GameEvent::ID::DATA_BASE_INFO_ITEM, GameEvent::ID::DATA_BASE_INFO_RESOURCEPOINT});
}
void SniperMode::onEnable() {
    // A reload that was cut short must not leave isReloading set, or CheckReloadAndPlay would
    // never start another.
    isReloading = isHitReported = false;
    areUnitsShown = true;
    m_spawn = run(SpawnAll());
}
static void SetSurroundings(bool isSniping);
void SniperMode::onDisable() {
    // The player may leave the home base without closing the scope.
    if (std::exchange(SniperViewManager::IS_SNIPER_VIEW, false)) SetSurroundings(false);
    isGuided = false;
    // Dropped without being called, since `closed` belongs to a regular closing of the scope.
    closed = nullptr;
    walkers.clear();
    fallen.clear();
    // The children are copied first, because destroying one may change the list. They include ways
    // that Release has left for a fall, which `walkers` no longer knows.
    for (SceneObject* const way : std::vector(object().children())) destroy(*way);
}
// Once no shot waits for an answer, the list counts as current: a unit that fell here but is still
// listed walks again.
void SniperMode::OnTargets() {
    isHitReported = false;
    // The answer to an earlier shot doesn't know yet who has fallen since.
    if (!NetGame::Instance().Requests().Waits(ePACKET_ID::GS_SNIPERMODE_SHOT_REQ)) fallen.clear();
    m_spawn.stop();
    m_spawn = run(SpawnAll());
}

// Targets that are already there stay until they fall.
Routine SniperMode::SpawnAll() {
    if (RuntimeData::IsInAwayServer()) co_return;
    for (const SniperModeObj::Target& target : User::SniperModeContainer().GetAllTargets()) {
        const Key key = KeyOf(target.unit);
        if (walkers.contains(key) || fallen.contains(key)) continue;
        Spawn(target);
        // Only a target that goes through Spawn costs a frame, which spreads the making of the
        // models.
        co_await nextFrame();
    }
}
// The category selects the table of ways, and Value2 is the index of the way in it. With 4 ways, 3
// is the last valid index and 4 is refused; a negative number would become huge in the cast and be
// refused too. A target that lacks a row or an asset gets no walker, and the others still spawn.
void SniperMode::Spawn(const SniperModeObj::Target& target) {
    const auto& table = COMMON_SNIPERMODE::Instance();
    const auto* const ways = table.GetTRAFFICTABLE(static_cast<std::int64_t>(target.unit.Category()));
    const auto* const enemy = table.GetENEMYTABLE(static_cast<std::int64_t>(target.unit.KIND()));
    const auto number = static_cast<std::size_t>(target.unit.Value2());
    if (!ways || !enemy || enemy->UnitAssetName.empty() || number >= ways->TrafficLineAsset.size()) return;
    const std::string_view line = ways->TrafficLineAsset[number];
    if (line.empty()) return;
    SceneObject& way = MakeModel(GamePath::eAssetType::CUTSCENE, line, object());
    // The unit hangs under the way's root_01, so it follows that node when the cutscene moves it.
    SceneObject& unit =
        MakeModel(GamePath::eAssetType::UNIT_TERRITORY, enemy->UnitAssetName, way.findOrMake("root_01"));
    for (SceneObject* const placed : {&way, &unit}) {
        placed->localPosition = {0, 0, 0};
        placed->localRotation = {1, 0, 0, 0};
        placed->localScale = {1, 1, 1};
    }
    Cutscene& walk = way.getOrAdd<Cutscene>();
    walk.speed = enemy->PlaySpeed;
    walk.play();
    SniperView_Unit& view = unit.getOrAdd<SniperView_Unit>();
    view.OnSpawn(target);
    // A target that spawns while the others are hidden, as in a cutscene, must be hidden as well.
    unit.setActive(areUnitsShown);
    walkers[KeyOf(target.unit)] = {view, walk};
    Windows::Open("GUI_SniperHeadupWindow");
}

void SniperViewManager::Activate(bool isHome) {
    // On leaving, the instance is asked for only if it already exists. Switching the object leads
    // to onEnable or onDisable, which spawn the targets or clear them.
    if (isHome || Mode()) SniperMode::Instance().object().setActive(isHome);
}
void SniperViewManager::EnableSniperUnit(bool enable) {
    if (!Mode()) return;
    Mode()->areUnitsShown = enable;
    for (const auto& [key, walker] : Mode()->walkers) {
        if (walker.view) walker.view->object().setActive(enable);
    }
}
bool SniperViewManager::CheckGuildMemberMonster() {
    return Mode() && std::ranges::any_of(Mode()->walkers, [](const auto& walker) {
               return walker.second.view && walker.second.view->Target().userID != 0;
           });
}

// Entering and leaving

static void SetSurroundings(bool isSniping) {
    // The counterparts of these two calls are in InitSniperView. Leaving has them here because
    // both CloseSniperView and onDisable need them.
    if (!isSniping) {
        SniperScreen::Close();
        ModeGuide::End();
    }
    Windows::HideMainMenu(kHider, isSniping);
    const std::string_view music = isSniping ? Defines::BGM_SNIPER_DAY : "";
    Raise(isSniping ? GameEvent::ID::GUI_OPEN : GameEvent::ID::GUI_CLOSE,
          USE_BGM_EVENT{{music, 0.3f, 0.3f, 0.5f, true}});
    // Callers change IS_SNIPER_VIEW before they come here, so listeners to this event already read
    // the new state.
    Raise(GameEvent::ID::UI_SNIPERVIEW_OPEN_STATE);
}
// Tells the player what to do, until the sniper's tower has reached a certain level.
static void OpenGuide() {
    const auto* const guide = COMMON_SNIPERMODE::Instance().GetGUIDTABLE(1);
    const auto tower = User::BuildingContainer().FindBuilding(eBuildingKind::SNIPERMODE);
    // With a RequirementLv of 3, towers of level 1 and 2 get the guide, and from level 3 on there
    // is none.
    if (!guide || !tower || tower->BuildingLevel >= guide->RequirementLv) return;
    if (User::SniperModeContainer().GetAllTargets().empty()) return;
    Mode()->isGuided = true;
    std::vector<std::string> texts;
    for (const std::string_view key : guide->TextKeyList) texts.push_back(Util::Text(key));
    ModeGuide::Begin(std::move(texts));
}

void SniperViewManager::InitSniperView() {
    SceneChangeManager::PlayScreenFadeInOut({.m_MiddleCB = [] {
        if (!Mode() || !Mode()->object().active()) return;  // the player has left the base meanwhile
        SniperMode& mode = *Mode();
        mode.isReloading = mode.isHitReported = IsVisionMode = false;
        auto& scope = GameCameraController::TurnOnCamera<CameraComponent_SniperView>();
        GameCameraController::SetPosition(scope.BasePos, HeightCorrection::NONE, true);
        // OnEnter hides the weapon, so this has to come after the change of camera.
        scope.ModelRoot->setActive(true);
        IS_SNIPER_VIEW = true;
        SniperScreen::Open();
        Windows::Open("GUI_SniperHeadupWindow");
        SniperHeadupMarkEnable(true);
        OpenGuide();
        SetSurroundings(true);
    }});
}
void SniperViewManager::CloseSniperView() {
    if (!IS_SNIPER_VIEW) return;
    SceneChangeManager::PlayScreenFadeInOut({.m_MiddleCB = [] {
        // A second call during the fade passes the first check, because the flag is still set.
        // Here it finds the flag cleared, so the scope is closed and `closed` called only once.
        if (!std::exchange(IS_SNIPER_VIEW, false)) return;
        auto& home = GameCameraController::TurnOnCamera<CamComponent_Territory>();
        GameCameraController::SetPosition(home.StartPos(), HeightCorrection::NONE, true);
        constexpr int kAskForReview = 2;
        const auto tower = User::BuildingContainer().FindBuilding(eBuildingKind::SNIPERMODE);
        if (tower && tower->BuildingLevel == kAskForReview) SniperScreen::AskForReview();
        SetSurroundings(false);
        SniperHeadupMarkEnable(true);
        if (!Mode()) return;
        Mode()->isGuided = false;
        // Emptied before the call, so that a callback which sets a new one doesn't lose it
        // afterwards.
        if (const auto closed = std::exchange(Mode()->closed, nullptr)) closed();
    }});
}
void SniperViewManager::SetCloseCallBack(std::function<void()> closed) {
    // A new callback replaces the earlier one. Without a mode it is dropped and never called.
    if (Mode()) Mode()->closed = std::move(closed);
}

// Shooting

void SniperViewManager::ShotSniper() {
    SniperMode* const mode = Mode();
    if (!mode) return;
    // With nothing loaded and nothing in reserve, the gun only clicks. With 0 loaded and 30 in
    // reserve, a reload starts at once. With 5 loaded, a shot without a unit is sent, which is a
    // miss, unless a hit is already reported. The number of bullets isn't lowered here, as the
    // server keeps it.
    const Bullets bullets = GetBullets();
    if (bullets.AreGone()) {
        SoundManager::Play_SFX(Defines::SFX_DIRECT_SNIPER_GUNBLACK);
        SniperScreen::ShowEmptyGun();
    } else if (bullets.loaded < 1) {
        CheckReloadAndPlay(0);
    } else if (!mode->isHitReported) {
        SendHandle::SendGS_SNIPERMODE_SHOT_REQ({}, 0, 0, false);
    }
    // The guide counts the attempt, so an empty gun moves it on too.
    if (mode->isGuided) ModeGuide::Next();
}
void SniperViewManager::OnHit(const SniperHit& hit) {
    SniperMode* const mode = Mode();
    if (!mode) return;
    mode->isHitReported = SendHandle::SendGS_SNIPERMODE_SHOT_REQ(hit.unit, 0, hit.userID, hit.isCritical);
    if (hit.isDead) mode->Release(hit);
    // Release has to come before this: when the last walker falls, the list must already be empty
    // for isLast to be true.
    SniperScreen::ShowHit(hit, mode->walkers.empty());
}
void SniperViewManager::OnShotAnswered() {
    if (Mode()) Mode()->isHitReported = false;
}
void SniperMode::Release(const SniperHit& hit) {
    constexpr double kFalls = 1.8;
    const auto walker = walkers.find(KeyOf(hit.unit));
    if (walker == walkers.end()) return;
    // The way stops, so the unit falls where it was hit, and both are destroyed 1.8 seconds later.
    // The walker is erased right away, so marks and zoom ignore it during the fall.
    if (walker->second.way) {
        walker->second.way->pause();
        destroy(walker->second.way->object(), kFalls);
    }
    walkers.erase(walker);
    fallen.insert(KeyOf(hit.unit));
}

// Bullets

SniperViewManager::Bullets SniperViewManager::GetBullets() {
    // The reserve is counted in bullets, not items: 3 items whose first property has a Value1 of
    // 10 give 30. Without the item's row the reserve is 0, and without the weapon's row the
    // magazine is 0; in both cases no bullets are loaded.
    const auto* const weapon = COMMON_SNIPERMODE::Instance().GetWEAPONTABLE(1);
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(Defines::SNIPER_RIFLE_BULLET_KIND);
    const std::int64_t each = item && !item->Properties.empty() ? item->Properties.front().Value1() : 0;
    return {.loaded = User::ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderRifleBullet),
            .reserve = User::InventoryContainer().GetItemCount(kBullets) * each,
            .magazine = weapon ? weapon->MaxBullet : 0};
}
bool SniperViewManager::IsReloading() {
    return Mode() && Mode()->isReloading;
}
bool SniperViewManager::CheckReloadAndPlay(float delay) {
    if (!Mode() || GetBullets().reserve < 1) return false;
    // A call during a reload also returns true, but starts nothing, and its delay is ignored.
    if (!std::exchange(Mode()->isReloading, true)) Mode()->reload = Mode()->run(Mode()->Reload(delay));
    return true;
}
void SniperMode::OnBullets() {
    const auto bullets = SniperViewManager::GetBullets();
    // Reloads by itself once the last loaded bullet is gone, but only while the player looks
    // through the scope.
    if (Scope() && bullets.loaded < 1) SniperViewManager::CheckReloadAndPlay(COMMON_SNIPERMODE::RELOADDELAYTIME);
}
Routine SniperMode::Reload(float delay) {
    co_await seconds(delay);
    // What fits into the magazine, limited by the reserve: with 2 of 5 loaded and 30 in reserve it
    // is 3, with 0 of 5 and 2 in reserve it is 2. It is a function because the amounts can change
    // during the waits, so each use counts anew.
    const auto lacked = [] {
        const auto bullets = SniperViewManager::GetBullets();
        return std::min(bullets.reserve, bullets.magazine - bullets.loaded);
    };
    // Looked up after the delay, since the player may have closed the scope meanwhile. Giving up
    // must clear isReloading too, or no later reload could start.
    CameraComponent_SniperView* const scope = Scope();
    if (!scope || lacked() < 1) {
        isReloading = false;
        co_return;
    }
    scope->SniperReload([this, lacked] {
        isReloading = false;
        const auto item = User::InventoryContainer().Find(
            [](const ItemObj& owned) { return owned.MyObjID.ContentID() == kBullets && owned.Count() > 0; });
        // Only asks the server to load. The new amounts come back as data, which OnBullets hears.
        if (item && lacked() > 0) SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(item->MyObjID, lacked(), true);
    });
}

// Scope

bool SniperViewManager::IsZoomIn() {
    return SniperMode::Scope() && SniperMode::Scope()->IsZoomIn();
}
bool SniperViewManager::IsLocked() {
    return SniperMode::Scope() && SniperMode::Scope()->IsLocked();
}
void SniperViewManager::ZoomMode(bool isZoomIn) {
    CameraComponent_SniperView* const scope = SniperMode::Scope();
    if (!scope) return;
    scope->ZoomInOut(isZoomIn);
    // Zooming in is a step of the guide, so zooming out again takes that step back.
    if (Mode() && Mode()->isGuided) isZoomIn ? ModeGuide::Next() : ModeGuide::Back();
}
void SniperViewManager::SetZoomInValue(float part) {
    if (SniperMode::Scope()) SniperMode::Scope()->SetZoomInValue(part);
}

// If several skills are returned, the last one counts; they aren't added up. Without any, the
// result is a default BuffValue.
static BuffValue HeroBuff(EnumBuffCategory effect) {
    BuffValue buff;
    for (const ModeSkill& skill : Util::GetModeSkills(COMMON_SNIPERMODE::BUFF_HERO_KIND, std::array{effect})) {
        buff = BuffValue(skill.property);
    }
    return buff;
}
float SniperViewManager::BreathBuff() {
    // MUL is measured in parts of BP, so a quarter of BP gives 0.25.
    return static_cast<float>(HeroBuff(EnumBuffCategory::SniperBreathVolume).MUL) / BuffValue::BP;
}
std::int64_t SniperViewManager::ScopeBuff() {
    return HeroBuff(EnumBuffCategory::SniperSightVolume).ADD;
}

// Marks

std::vector<SniperViewManager::Mark> SniperViewManager::Marks() {
    const SniperMode* const mode = Mode();
    // Each condition hides the marks on its own, and the loop below then runs over an empty map.
    const bool areShown = mode && mode->object().active() && mode->areMarksShown && mode->markHiders == 0 &&
                          !IsZoomIn() && !GameFlow::IsInCutscene();
    std::map<std::int64_t, Mark> marks;
    for (const auto& [key, walker] : areShown ? mode->walkers : decltype(mode->walkers)()) {
        if (!walker.view || !walker.view->active()) continue;
        const auto kind = static_cast<std::int64_t>(walker.view->Target().unit.KIND());
        // Later walkers overwrite earlier ones of the same kind. They come in the order of the
        // key, so of two in one category on ways 0 and 3, the one on way 3 gets the mark.
        marks[kind] = {kind, walker.view->Target().userID, walker.view->object().position()};
    }
    std::vector<Mark> list;
    for (const auto& [kind, mark] : marks) list.push_back(mark);
    return list;
}
void SniperViewManager::HideSniperHeadUp() {
    if (Mode()) ++Mode()->markHiders;
}
void SniperViewManager::ShowSniperHeadUp() {
    // Without the lower bound, one call too many would leave -1, and the next hiding would reach 0
    // and show the marks.
    if (Mode()) Mode()->markHiders = std::max(Mode()->markHiders - 1, 0);
}
void SniperViewManager::SniperHeadupMarkEnable(bool enable) {
    if (!Mode()) return;
    // Ends a delayed opening first; otherwise it could show the marks again up to a second after
    // they were switched off.
    Mode()->marksOpening.end();
    Mode()->areMarksShown = enable;
}
void SniperViewManager::Tween_OpenSniperHeadup() {
    if (!Mode()) return;
    Mode()->marksOpening.end();
    // A repeated call starts the second anew. The wait is bound to the mode.
    Mode()->marksOpening = after(1, {*Mode(), [] { Mode()->areMarksShown = true; }});
}
void SniperViewManager::Tween_CloseSinperHeadup() {
    SniperHeadupMarkEnable(false);
}

bool SniperMode::ZoomAt(std::int64_t kind) {
    // Several walkers can share a kind; the first in the order of the key that still has a view is
    // taken.
    const auto found = std::ranges::find_if(walkers, [&](const auto& walker) {
        return walker.second.view && std::get<1>(walker.first) == static_cast<std::uint64_t>(kind);
    });
    CameraComponent_SniperView* const scope = Scope();
    if (found == walkers.end() || !scope) return false;
    const Ref<SniperView_Unit> target = found->second.view;
    scope->SetFocusTarget(&target->object());
    // The callback holds a Ref, so a target that was destroyed before it runs gives null, which
    // clears the focus, and not a dangling pointer.
    scope->ZoomInOut(true, [target, scope] { scope->SetFocusTarget(target ? &target->object() : nullptr); });
    // The zoom went straight to the scope and not through ZoomMode, so the guide has to be moved
    // on here.
    if (isGuided) ModeGuide::Next();
    return true;
}
Routine SniperMode::ZoomSoon(std::int64_t kind) {
    // The flag turns true in the middle of the fade, when the scope has become the camera. Before
    // that, ZoomAt would find no scope and do nothing.
    co_await until([] { return SniperViewManager::IS_SNIPER_VIEW; });
    co_await seconds(1);
    ZoomAt(kind);
}
void SniperViewManager::OnClickHeadUpIcon(std::int64_t kind) {
    SniperMode* const mode = Mode();
    const auto isIt = [&](const auto& walker) { return std::get<1>(walker.first) == static_cast<std::uint64_t>(kind); };
    if (!mode || std::ranges::none_of(mode->walkers, isIt)) return;
    if (IS_SNIPER_VIEW) {
        // Looking through the scope already, the player zooms at once, unless the rifle is being
        // loaded or has no bullets left.
        if (!SniperScreen::CheckReload()) mode->ZoomAt(kind);
        return;
    }
    Util::MovToTerritoryBuildingPosition(eBuildingKind::HEAD_QUARTER, 0);
    InitSniperView();
    // Another click during the fade replaces the waiting zoom, so only the kind clicked last is
    // zoomed at.
    mode->headUpZoom.stop();
    mode->headUpZoom = mode->run(mode->ZoomSoon(kind));
}

}  // namespace game
