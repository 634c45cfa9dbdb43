/*
 * Turns the list of spawned animals into models that walk along looping scenes, and takes touches
 * and shots on them. TerritoryEmotion_Animal builds one scene for each animal it can place, and
 * hangs the animal under the scene's moving root, so destroying the scene removes both. A touch
 * sends a request and the animal shrinks when the reward comes. A shot kills it at once on the
 * screen and tells the server without waiting for an answer.
 */
#include "world/territory/emotions/TerritoryEmotion_Animal.h"

#include "core/PlayerMessage.h"
#include "core/events/Hear.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_TERRITORY_EMOTION.h"
#include "engine/Camera.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/EmotionContainer.h"
#include "model/player/Requirements.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "requests/Base.h"
#include "world/Gains.h"
#include "world/camera/GameCameraController.h"
#include "world/effects/EffectManager.h"
#include "world/modes/SniperScreen.h"
#include "world/modes/SniperViewManager.h"
#include "world/territory/WTerritoryObjContainer.h"
#include "world/territory/emotions/EmotionScene.h"

namespace game {

// It shows a toast each time it is true, so the order of the conditions around a call decides
// whether the player sees the message.
static bool IsAway() {  // and the player is told
    if (!RuntimeData::IsInAwayServer()) return false;
    PlayerMessage::Toast(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    return true;
}

void EmotionObject_Animal::awake() {
    WOViewTerritory::awake();
    // The radius is kept before update() changes it. Each frame scales from this value, so the
    // factor never builds up.
    m_radius = touchCollider->radius;
    m_animator = object().getOrAdd<UnitAnimator>();
    // Each part of the body passes its hits and touches on to the same two methods, whichever part
    // was met.
    for (auto* const part : object().getAll<MeshColliderApplyer>(true)) {
        part->onShot.add({*this, [this](MeshColliderApplyer&) { ShotUnit(); }});
        part->onTouched.add({*this, [this](MeshColliderApplyer&) { OnClick(); }});
    }
    Hear(this, &EmotionObject_Animal::OnCaught);
}
// Needs awake() to have run, as that sets m_animator.
void EmotionObject_Animal::OnSpawn(const ObjID& id, Cutscene& path) {
    m_id = id;
    m_path = path;
    object().localScale = Vec3(static_cast<float>(COMMON_TERRITORY_EMOTION::ANIMAL_DEFAULT_SCALE));
    m_animator->Play("animal_walk");
}
void EmotionObject_Animal::update() {
    const Camera* const camera = GameCameraController::GetCurrentCamera();
    // A dying animal is left alone, or the code below could stop its last animation when it is out
    // of view. Before OnSpawn there is no path to switch.
    if (!camera || m_isDying || !m_path) return;
    const bool isSeen = camera->sees(object().position());
    m_animator->SetSpeed(isSeen ? 1 : 0);
    m_path->setEnabled(isSeen);
    // A finger needs more room than a bullet.
    const float room = SniperViewManager::IS_SNIPER_VIEW ? 1 : COMMON_TERRITORY_EMOTION::ANIMAL_COLLIDER_SCALING;
    touchCollider->radius = m_radius * room;
}

void EmotionObject_Animal::OnClick() {
    const OpenRequests& requests = NetGame::Instance().Requests();
    // m_request is still waiting until the answer to the last touch is there, so quick touches
    // send one request.
    if (IsAway() || m_shrinking || m_isDying || requests.Waits(m_request)) return;
    SendHandle::SendGS_ANIMAL_REWARD_REQ(m_id);
    m_request = requests.Latest(ePACKET_ID::GS_ANIMAL_REWARD_ACK);
}
void EmotionObject_Animal::OnCaught(const DATA_BASE_INFO_EMOTION_ANIMAL_REWARD& reward) {
    // Every animal hears every reward, and the ID picks out the one that was caught.
    if (reward.objID != m_id) return;
    for (const ObjID& resource : reward.resources) {
        Gains::FlyToCounter(resource, object().position(), true);
    }
    EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_TERRITORY_ANIMAL_TOUCH_EFFECT_KIND, &object());
    // A second reward for the same animal must not start a second Shrink(), which would double the
    // speed.
    if (!m_shrinking) m_shrinking = run(Shrink());
}
Routine EmotionObject_Animal::Shrink() {
    // The step depends on the frame time: from scale 1 at a speed of 2 it takes about half a
    // second. The last step may go below zero, which ends the loop.
    while (object().localScale.x > 0) {
        co_await nextFrame();
        object().localScale -= static_cast<float>(frame().delta) * COMMON_TERRITORY_EMOTION::ANIMAL_FADE_SCALE_SPEED;
    }
    destroy(m_path->object());
}

void EmotionObject_Animal::ShotUnit() {
    // m_isDying is asked first, so more hits on a dying animal neither show the toast nor send
    // another request.
    if (m_isDying || IsAway()) return;
    m_isDying = true;
    m_path->pause();
    // update() may have set the speed to 0 while the animal was out of view, and the scene is
    // destroyed from the callback of this animation.
    m_animator->SetSpeed(1);
    m_animator->Play("animal_die_01", 0.5f, 0, {*this, [this](bool) { destroy(m_path->object()); }});
    SniperScreen::ShowHunt();
    SendHandle::SendGS_ANIMAL_SHOT_REQ(m_id);
}

// All animals

void TerritoryEmotion_Animal::awake() {
    WOViewTerritory::awake();
    HearAtOnce(this, &TerritoryEmotion_Animal::OnNewOnes, {GameEvent::ID::DATA_BASE_INFO_EMOTION_ANIMAL_RESPAWN});
    Hear(this, &TerritoryEmotion_Animal::Renew, {GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE});  // a new login
}
void TerritoryEmotion_Animal::OnNewOnes() {
    if (RuntimeData::IsInAwayServer()) return;
    // The count starts again with new animals but not after a login, which goes straight to
    // Renew().
    LocalData::SniperHuntingCount = 0;
    Renew();
}
void TerritoryEmotion_Animal::Renew() {
    if (RuntimeData::IsInAwayServer()) return;
    while (!object().children().empty()) destroyNow(*object().children().front());  // the same animals may return
    Refresh();
}

template <class List>
static std::string_view NameAt(const List& names, int index) {
    // An index outside the list gives an empty name, and OnRefresh() then leaves the animal out.
    return index >= 0 && index < static_cast<int>(names.size()) ? names[static_cast<std::size_t>(index)] : "";
}
void TerritoryEmotion_Animal::OnRefresh() {
    const auto* const row =
        COMMON_TERRITORY_EMOTION::Instance().GetUNITDATA(static_cast<std::int64_t>(EnumEmotionType::Animal));
    if (RuntimeData::IsInAwayServer() || !row || !Util::VerifyRequirements(row->Requirement)) return;
    for (const auto& animal : User::EmotionContainer().GetSpawnList(EnumEmotionType::Animal)) {
        // UnitIndex counts from 1 and LineIndex from 0: UnitIndex 1 with LineIndex 0 takes the
        // first model and the first path. UnitIndex 0 becomes -1 and the animal is skipped.
        const std::string_view model = NameAt(row->AssetList, animal->UnitIndex - 1);
        const std::string_view path = NameAt(row->CutsceneList, animal->LineIndex);
        // An animal that already stands in the base is kept as it is, so a refresh adds just those
        // that are not there yet.
        if (model.empty() || path.empty() || WTerritoryObjContainer::FindTerritoryObject(animal->MyObjID)) continue;
        Cutscene& scene = MakeEmotionScene(path, object());
        scene.loop = true;
        scene.play();
        MakeModel(GamePath::eAssetType::UNIT_TERRITORY, model, MovingRootOf(scene))
            .getOrAdd<EmotionObject_Animal>()
            .OnSpawn(animal->MyObjID, scene);
    }
}

static const Named<EmotionObject_Animal> s_animal;
static const Named<TerritoryEmotion_Animal> s_named;

}  // namespace game
