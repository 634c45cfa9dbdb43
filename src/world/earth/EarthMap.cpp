/*
 * Shows a pair of globes, one in the middle and one waiting beside it, and slides them past each
 * other to change the server group. Open prepares the root, the globes and the earth camera;
 * ShowGroup swaps the pair; Close hides everything but keeps the root for next time. The order of
 * s_globes is the shared state: Current, and through it the camera's handlers, take the first
 * entry as the shown globe. The tween's name doubles as the lock that refuses a second swap while
 * one is running.
 */
#include "world/earth/EarthMap.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/QDebug.h"
#include "core/Windows.h"
#include "core/events/Raise.h"
#include "core/scene/LeanTweenSequence.h"
#include "core/time/RealTimer.h"
#include "data/assets/ResourcesEx.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "engine/Frame.h"
#include "events/ClientEvents.h"
#include "model/Global.h"
#include "model/player/ServerListManager.h"
#include "world/StageCover.h"
#include "world/camera/CameraComponent_Earth.h"
#include "world/camera/GameCameraController.h"

namespace game {

static constexpr std::string_view kName = "EarthMap";  // for StageCover, and for the tween
static constexpr float kBeside = 8;                    // where the other globe waits

// Cloned by the first Open. Close only makes it inactive, so a later Open skips the load.
static Ref<SceneObject> s_root;
static std::vector<Ref<EarthObj>> s_globes;  // the shown one first

EarthObj* EarthMap::Current() {
    return s_root && s_root->active() && !s_globes.empty() ? s_globes.front().get() : nullptr;
}
bool EarthMap::IsOpen() {
    return Current() != nullptr;
}
void EarthMap::Open() {
    if (IsOpen()) return;
    const auto* const asset = s_root ? nullptr : ResourcesEx::Load<SceneObject>("@EarthRoot");
    if (asset) s_root = asset->clone();
    if (!s_root) return;
    // Has to come before the search below, which finds only active objects.
    s_root->setActive(true);
    s_globes.clear();
    for (SceneObject* const globe : findTagged("WorldMap")) s_globes.emplace_back(globe->getOrAdd<EarthObj>());
    // ShowGroup swaps entries 0 and 1, so fewer than two won't do. Clearing the list and hiding
    // the root keeps IsOpen false.
    if (s_globes.size() < 2) {
        QDebug::LogError("Not Find All Earth");
        s_globes.clear();
        s_root->setActive(false);
        return;
    }
    StageCover::Open(kName);
    EarthObj& globe = *s_globes.front();
    globe.object().localPosition = {0, 0, 0};
    auto& view = GameCameraController::Find<CameraComponent_Earth>();
    view.CamRotation = {0, 0, 0};
    // Read after the globe is moved to the middle, or the camera would aim at the place it had
    // after an earlier swap.
    view.BasePos = globe.object().position();
    view.UseBoundBox = true;  // the box is empty and has no edges; a drag turns the globe
    view.Tuning.dragSmoothTime = 0.2f;
    view.Tuning.zoomMin = 5;
    view.Tuning.zoomMax = 12;
    view.Tuning.stageStartFromZoom = view.Tuning.stageStartToZoom = 8;
    view.WorldMapEarth = globe.object();
    // Handlers from an earlier Open would otherwise remain, and one drag would turn the globe
    // twice.
    view.onTurn.clear();
    view.onSwipe.clear();
    view.onTurn.add([](float strength, Vec2 pixels) {
        // Asks for the current globe at each drag instead of capturing one, because ShowGroup
        // changes which globe is shown.
        if (EarthObj* const shown = Current()) shown->Drag(pixels * strength);
    });
    view.onSwipe.add([](float strength, float speed) {
        constexpr float kMillisecondsPerSecond = 1000;
        // The limit applies before strength and the change to seconds: a speed of 0.5 below the
        // limit, at strength 1, becomes 500 degrees per second.
        const float limited = std::min(speed, float{COMMON_TRANS_INFO::MAX_ROT_SPEED});
        if (EarthObj* const shown = Current()) shown->Spin(strength * limited * kMillisecondsPerSecond);
    });
    GameCameraController::TurnOnCamera<CameraComponent_Earth>();
    GameCameraController::SetPosition(view.BasePos, HeightCorrection::NONE, true);

    auto& servers = Global::ServerListManager();
    // The group has to be chosen before Show, which fills the plates from it. While the list is
    // empty Show leaves the plates alone, and the globe fills them when the server list arrives.
    servers.Count() == 0 ? servers.SetFocusMyServer() : servers.SetMyServerGroupIndex();
    for (const auto& each : s_globes) each->Show(each == s_globes.front());
    s_globes[1]->object().localPosition.x = globe.object().localPosition.x + kBeside;
    Windows::Open("GUI_ServerList");
}

void EarthMap::Close(const Callable<void()>& then) {
    if (IsOpen()) {
        // Stops a swap that is still running before its globes are hidden and the list is cleared.
        LeanTweenSequence::Kill(kName);
        s_root->setActive(false);
        for (const auto& globe : s_globes) {
            globe->Show(false);
            globe->object().setActive(true);  // Open finds only active ones
        }
        s_globes.clear();
        Windows::Close("GUI_ServerList");
        StageCover::Close(kName);
    }
    // This and the event happen even if the map was closed already. ClearWorldMap tests for that
    // first, so a stage change without the map raises nothing.
    then();
    Raise(GameEvent::ID::STAGE_EXIT_EARTH);
}
void EarthMap::ClearWorldMap() {
    if (IsOpen()) Close();
}

bool EarthMap::IsChanging() {
    return LeanTweenSequence::IsTweening(kName);
}
void EarthMap::ShowGroup(Direction direction, const Callable<void()>& then) {
    // A call during a swap is dropped, and its callback is never called.
    if (!IsOpen() || IsChanging()) return;
    auto& servers = Global::ServerListManager();
    // The index changes before Show(true) below, which reads the servers of the new group.
    direction == Next ? servers.SetNextServerGroupIndex() : servers.SetPrevServerGroupIndex();
    std::swap(s_globes[0], s_globes[1]);
    const Ref<EarthObj> shown = s_globes[0], gone = s_globes[1];
    gone->HideServers();
    SceneObject &comes = shown->object(), &goes = gone->object();
    // With Next and a place of 0, the new globe starts at 8 and slides to 0 while the old one goes
    // to -8. Previous mirrors this.
    const float place = goes.localPosition.x, aside = kBeside * static_cast<float>(direction);
    shown->Show(true);
    comes.localPosition.x = place + aside;
    GameCameraController::Find<CameraComponent_Earth>().WorldMapEarth = comes;
    LeanTweenSequence::Sequence()
        .SetId(kName, s_root)
        .AppendInterval(0.1)
        .Append([at = Ref(goes), place, aside] { return MoveLocalX(at, place - aside, 0.8); })
        .Append([at = Ref(comes), place] { return MoveLocalX(at, place, 0.8); })
        .AppendInterval(0.8)
        .AppendCallback([then, shown, gone] {
            // If either globe is gone by the end of the slide, the callback is skipped too. The
            // old globe is hidden only here, so that it stays in sight while it slides out.
            if (!shown || !gone) return;
            then();
            shown->LookAtMyServer();
            gone->Show(false);
        })
        .Play();
}

}  // namespace game
