/*
 * Places bombs at fixed points of the home base and runs their removal. A touched bomb hands
 * itself to the TerritoryEmotion_Bomb above it, which owns the one soldier and allows one removal
 * at a time. The routine RemoveBomb brings the view close, plays the soldier's animations, waits
 * for the outcome from the window and shows it. New bombs or a new login break off a running
 * removal and build the bombs again. The functions at the end find animals and bombs for others
 * and move the view to them.
 */
#include "world/territory/emotions/TerritoryEmotion_Bomb.h"

#include <algorithm>

#include "core/PlayerMessage.h"
#include "core/Windows.h"
#include "core/events/Hear.h"
#include "core/jobs/Coming.h"
#include "core/jobs/Held.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/MakeModel.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_TERRITORY_EMOTION.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/Requirements.h"
#include "net/RuntimeData.h"
#include "ui/base/GUI_BombRemoval.h"
#include "world/Gains.h"
#include "world/camera/CamComponent.h"
#include "world/camera/GameCameraController.h"
#include "world/effects/EffectSlots.h"
#include "world/modes/SniperViewManager.h"
#include "world/sound/SoundManager.h"
#include "world/territory/WTerritoryObjContainer.h"
#include "world/territory/emotions/TerritoryEmotions.h"

namespace game {
using GamePath::eAssetType;

// A bomb

void EmotionObject_Bomb::awake() {
    WOViewTerritory::awake();
    // Kept as the template has it, because update() sets the collider anew from this value each
    // frame.
    m_radius = touchCollider->radius;
}
void EmotionObject_Bomb::OnSpawn(const ObjID& id) {
    m_id = id;
    m_idle.Show(CLIENT_EFFECT_INFO::FX_TERRITORY_BOMB_IDLE, *Center);
}
void EmotionObject_Bomb::OnClick() {
    // The bomb can't remove itself: the soldier and the running removal are shared by all bombs
    // under the parent.
    if (auto* const bombs = object().getAbove<TerritoryEmotion_Bomb>()) bombs->Remove(*this);
}
void EmotionObject_Bomb::update() {  // bombs are drawn smaller when the view is close
    // Both cases are asked each frame, so the bombs return to full size by themselves when the
    // removal or the sniper view ends.
    const bool isClose = WTerritoryObjContainer::IsRemovingBomb || SniperViewManager::IS_SNIPER_VIEW;
    const int size = isClose ? COMMON_TERRITORY_EMOTION::BOMB_MIN_SCALE : COMMON_TERRITORY_EMOTION::BOMB_MAX_SCALE;
    Unit->localScale = Vec3(static_cast<float>(size));
    touchCollider->radius = isClose ? m_radius / COMMON_TERRITORY_EMOTION::ANIMAL_COLLIDER_SCALING : m_radius;
    // The idle effect can be missing, for instance after Explode() has hidden it.
    SceneObject* const sparks = m_idle.Entity() ? FindChildRecursive(&m_idle.Entity()->object(), "pt_etc01") : nullptr;
    if (sparks) sparks->localScale = Vec3(isClose ? 0.5f : 1);
}
void EmotionObject_Bomb::Explode() {
    m_idle.Hide();
    Unit->setActive(false);
}

// All bombs

void TerritoryEmotion_Bomb::awake() {
    WOViewTerritory::awake();
    Hear(this, &TerritoryEmotion_Bomb::OnNewOnes, {GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE});  // a new login
    HearAtOnce(this, &TerritoryEmotion_Bomb::OnNewOnes, {GameEvent::ID::DATA_BASE_INFO_EMOTION_BOMB_RESPAWN});
    HearAtOnce(this, &TerritoryEmotion_Bomb::OnResult, {GameEvent::ID::DATA_BASE_INFO_EMOTION_BOMB_RESULT});
}
void TerritoryEmotion_Bomb::OnResult() {
    // While a removal runs, RemoveBomb gets the outcome from the window and shows it. Building the
    // bombs anew here would cut that off.
    if (!m_removing) OnNewOnes();  // it comes late, when the player has been told that the removal was broken off
}
void TerritoryEmotion_Bomb::OnNewOnes() {
    if (RuntimeData::IsInAwayServer()) return;
    // The routine is stopped first, because it works with a bomb, the line and the soldier that
    // are cleared next.
    m_removing.stop();
    m_line.End();
    if (m_soldier) m_soldier->object().setActive(false);
    // The old bombs have to be gone before Refresh(), since OnRefresh() skips an ID that still has
    // an object. The soldier is not a bomb and stays for the next removal.
    for (auto* const bomb : object().getAll<EmotionObject_Bomb>(true)) destroyNow(bomb->object());
    Refresh();
}
void TerritoryEmotion_Bomb::OnRefresh() {
    const auto* const row =
        COMMON_TERRITORY_EMOTION::Instance().GetUNITDATA(static_cast<std::int64_t>(EnumEmotionType::Bomb));
    if (RuntimeData::IsInAwayServer() || !row || !Util::VerifyRequirements(row->Requirement)) return;
    // Entry 0 is the bomb and entry 2 the soldier, so at least three names are needed.
    if (row->AssetList.size() < 3) return;
    for (const auto& record : User::EmotionContainer().GetSpawnList(EnumEmotionType::Bomb)) {
        // LineIndex counts the children of points from 0. With four places, 3 is the last that
        // fits and a bomb with 4 is left out.
        const bool hasPlace = record->LineIndex >= 0 && record->LineIndex < static_cast<int>(points->children().size());
        if (!hasPlace || WTerritoryObjContainer::FindTerritoryObject(record->MyObjID)) continue;
        SceneObject& place = *points->children()[static_cast<std::size_t>(record->LineIndex)];
        MakeModel(eAssetType::UNIT_TERRITORY, row->AssetList[0], place)
            .getOrAdd<EmotionObject_Bomb>()
            .OnSpawn(record->MyObjID);
    }
    // The soldier is made once and stays hidden until a removal needs him. Without him Remove()
    // does nothing.
    if (!m_soldier) {
        m_soldier = MakeModel(eAssetType::UNIT_TERRITORY, row->AssetList[2], object()).getOrAdd<UnitAnimator>();
        m_soldier->object().setActive(false);
    }
}

// The removal

// Keeps the view close to a bomb while it is removed. Nothing else in the base can be touched meanwhile.
class BombInView {
public:
    // The constructor sets up the close view and the destructor takes it back, so a removal has no
    // need to do so at each of its exits.
    explicit BombInView(Vec3 bomb) {
        const CamComponent* const view = GameCameraController::CurCamComponet();
        const Vec3 direction = GameCameraController::GetCurrentCameraDir();
        if (view) {
            // The old zoom and its limit are read before SetZoom() overwrites them; the destructor
            // puts them back.
            m_zoom = GameCameraController::Zoom().target;
            m_nearest = view->Tuning.zoomMin;
        }
        // Follows the view's direction from the bomb to height 0, where the target is put. For a
        // bomb at height 2 and a direction with y = -0.5, ahead is 4 and the target's height is 2
        // - 0.5 * 4 = 0. The same 4 is added to the zoom to make up for the shift. A level view
        // never meets that height, so nothing is added.
        const float ahead = direction.y == 0 ? 0 : -bomb.y / direction.y;
        GameCameraController::SetTargetPos(bomb + direction * ahead);
        SetZoom(ahead + COMMON_TERRITORY_EMOTION::BOMB_CAMERA_ZOOM_MIN,
                ahead + COMMON_TERRITORY_EMOTION::BOMB_CAMERA_ZOOM_MIN);
        Tell(true);
    }
    // A copy would undo the view a second time when it goes.
    BombInView(const BombInView&) = delete;
    ~BombInView() {
        Windows::Close("GUI_BombRemoval");
        SetZoom(m_nearest, m_zoom);
        Tell(false);
    }

private:
    static void SetZoom(float nearest, float zoom) {
        CamComponent* const view = GameCameraController::CurCamComponet();
        if (!view) return;
        // The limit is set before the zoom, as the zoom wanted here may lie below the old limit.
        view->Tuning.zoomMin = nearest;
        GameCameraController::SetTargetZoom(zoom);
    }
    static void Tell(bool isRemoving) {
        // The flag is set before the event, so that those who hear it already read the new value.
        WTerritoryObjContainer::IsRemovingBomb = isRemoving;
        GameEventHandler::Instance().InvokeAndAddEvent(GameEvent::ID::DATA_BASE_INFO_BOMB_REMOVAL_PROGRESS);
    }
    // Held as long as this object lives, and let go after the destructor's body has put the zoom
    // back.
    const Held m_held{Hold::MainMenu, Hold::Camera};
    float m_zoom = 1, m_nearest = 1;
};

void TerritoryEmotion_Bomb::Remove(EmotionObject_Bomb& bomb) {
    if (RuntimeData::IsInAwayServer()) {
        PlayerMessage::Toast(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    } else if (!m_removing && m_soldier) {
        m_removing = run(RemoveBomb(bomb));
    }
}
// The bomb is a Ref because it can disappear during the waits, and it is asked for again after
// them.
Routine TerritoryEmotion_Bomb::RemoveBomb(Ref<EmotionObject_Bomb> bomb) {
    // Lives until the routine ends, so the view stays close while the outcome is shown.
    const BombInView view(bomb->object().position());
    m_soldier->object().setActive(true);
    m_soldier->object().setPosition(bomb->object().position());
    m_soldier->object().setRotation(bomb->object().rotation());
    const Coming<bool> arrived;
    // The callback holds its own copy of arrived and wakes the routine when the animation is over.
    if (m_soldier->Play("start", 0, 0, {*this, [arrived](bool played) { arrived(played); }})) co_await arrived.Come();
    m_soldier->Play("remove");

    const Coming<GUI_BombRemoval::Outcome> cut;
    const auto* const window = Windows::Open<GUI_BombRemoval>(
        {.UnitID = bomb->OID(), .onRemoved = [cut](const GUI_BombRemoval::Outcome& outcome) { cut(outcome); }});
    // Only the window's callback can deliver an outcome, so without a window this wait would never
    // end.
    if (window) co_await cut.Come();
    // An empty ID means that no wire was cut with a result. The soldier leaves, and a bomb that is
    // still there stays.
    if (!window || cut->objID.IsEmpty() || !bomb) {
        m_soldier->object().setActive(false);
        co_return;
    }
    ShowOutcome(*bomb, *cut);
    // Gives the effect and the soldier's words some time before the line ends and the hidden bomb
    // is destroyed.
    co_await seconds(1.3);
    m_line.End();
    if (bomb) destroy(bomb->object());
}
void TerritoryEmotion_Bomb::ShowOutcome(EmotionObject_Bomb& bomb, const DATA_BASE_INFO_EMOTION_BOMB_RESULT& outcome) {
    bomb.Explode();
    const Vec3 place = bomb.Center->position();
    const std::int64_t kind =
        outcome.result ? CLIENT_EFFECT_INFO::FX_TERRITORY_BOMB_SUCCESS : CLIENT_EFFECT_INFO::FX_TERRITORY_BOMB_FAIL;
    // The effect gets a place and no parent, as the bomb's object is destroyed soon after.
    const auto effect =
        EffectManager::PlayEffect(kind, nullptr, {.position = place, .rotation = bomb.Center->rotation()});
    SceneObject& soldier = m_soldier->object();
    if (!outcome.result) {
        // After a failure the soldier vanishes at once, and there are no resources and no words.
        // After a success he stays until his last animation has played.
        soldier.setActive(false);
        if (effect) Util::EffectCameraShaking(&effect->object());
        SoundManager::Play_SFX("sfx_direct_territory_bomb_fail");
        return;
    }
    const auto onEnd = [this](bool played) {
        if (played) m_soldier->object().setActive(false);  // otherwise the soldier removes the next bomb already
    };
    m_soldier->Play("end", 0, 0, {*this, onEnd});
    for (const ObjID& resource : outcome.resources) {
        Gains::FlyToCounter(resource, place, true);
    }
    m_line.Say(soldier, ObjID(EnumCategory::Puppet, EnumCategory::Emotion), Util::Text("BASE_BOOM_TRUCK_01"), 2,
               {.size = COMMON_TERRITORY_EMOTION::EOD_HUD_SIZE, .isOffset = true});
    SoundManager::Play_SFX("sfx_direct_territory_bomb_success");
}

// For other parts of the game

static WOViewTerritory* First(EnumEmotionType type) {
    // Goes through all objects of the territory in their order. Those without emotion data are
    // passed over.
    const auto& views = WTerritoryObjContainer::All();
    const auto found = std::ranges::find_if(views, [=](WOViewTerritory* view) {
        const auto emotion = User::EmotionContainer().GetData(view->OID());
        return emotion && emotion->EmotionType == type;
    });
    return found == views.end() ? nullptr : *found;
}
SceneObject* TerritoryEmotionManager::GetEmotionObject(EnumEmotionType type) {
    WOViewTerritory* const view = First(type);
    return view ? &view->object() : nullptr;
}
void TerritoryEmotionManager::SetFocus(const ObjID& bomb) {
    // When the ID has no object, or no bomb is there, the view stays where it is.
    const WOViewTerritory* const view =
        bomb.IsEmpty() ? First(EnumEmotionType::Bomb) : WTerritoryObjContainer::FindTerritoryObject(bomb);
    if (!view) return;
    GameCameraController::SetTargetPos(view->object().position(),
                                       {.seconds = 1, .height = HeightCorrection::CALCULATE});
}

static const Named<EmotionObject_Bomb> s_bomb;
static const Named<TerritoryEmotion_Bomb> s_named;

}  // namespace game
