// Clips that play beside a tutorial's steps: effects on buildings, decorations of the tutorial's window, a cutscene
// within the cutscene. Each attaches a copy of an object in the template, and removes it at the clip's end.
#include "core/GameFlow.h"
#include "core/scene/TransformExtensionMethods.h"
#include "engine/Broker.h"
#include "engine/Cutscene.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "ui/guides/GUI_TutorialCutscene.h"
#include "ui/system/GUIScene.h"
#include "world/territory/TutorialMessage.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

struct AttachClip : Clip {
    AttachClip() { length = 0.1f; }
    Link<SceneObject> _AttachPrefab{"_AttachPrefab"};
    void leave() override {
        if (m_copy) destroyNow(*m_copy);
    }

protected:
    void Attach(SceneObject* parent) {
        if (!_AttachPrefab || m_copy) return;
        m_copy = _AttachPrefab->clone(parent);
        m_copy->setActive(true);
    }
    Ref<SceneObject> m_copy;
};

struct Tutorial_AttachCutSceneClip final : AttachClip {
    Setting<bool> StopTogether{"StopTogether", true};  // pauses and resumes with the tutorial
    void awake() override {
        const auto* const attached = _AttachPrefab ? _AttachPrefab->get<Cutscene>() : nullptr;
        length = attached ? attached->length.value : 0;
    }
    void enter() override {
        Attach(nullptr);
        if (m_copy) m_copy->localPosition = Vec3(0);
        m_cutscene = m_copy ? m_copy->get<Cutscene>() : nullptr;
        if (m_cutscene) m_cutscene->play();
        m_wasPaused = cutscene().isPaused();
    }
    void play(float) override {
        const bool isPaused = cutscene().isPaused();
        if (std::exchange(m_wasPaused, isPaused) == isPaused || !m_cutscene || !StopTogether) return;
        isPaused ? m_cutscene->pause() : m_cutscene->resume();
    }
    Ref<Cutscene> m_cutscene;
    bool m_wasPaused = false;
};
static const Named<Tutorial_AttachCutSceneClip> s_cutscene;

struct Tutorial_AttachEffectClip final : AttachClip {  // attaches an effect to a building, once that exists
    Setting<int> focusType{"focusType"};               // 0: in the home base; others show nothing
    Setting<EnumCategory> _findCategory{"_findCategory"};
    Setting<std::int64_t> _findKIND{"_findKIND"};
    void enter() override {
        if (focusType == 0) m_attaching = run(AttachToBuilding());
    }
    void leave() override {
        m_attaching.stop();
        AttachClip::leave();
    }

private:
    Routine AttachToBuilding() {
        const auto find = [this]() -> WOViewTerritory* {
            if (!GameFlow::IsAt(StageType::StageTerritory)) return nullptr;
            return WTerritoryObjContainer::FindTerritoryObject(_findCategory,
                                                               static_cast<std::uint64_t>(_findKIND.value));
        };
        while (!find()) co_await nextFrame();
        SceneObject& building = find()->object();
        SceneObject* const place = FindChildRecursive(&building, "DM_FX");
        Attach(place ? place : &building);
    }
    RoutineHandle m_attaching;
};
static const Named<Tutorial_AttachEffectClip> s_effect;

struct Tutorial_AttachUIClip final : AttachClip {  // attaches an object to the tutorial's window
    void enter() override {
        auto* const window = GUIScene::Instance()->GetDisplay<GUI_TutorialCutscene>();
        if (window) Attach(window->m_ExtraAttachObjectRoot);
    }
};
static const Named<Tutorial_AttachUIClip> s_ui;

struct Tutorial_SendEventClip final : Clip {  // sends a message to the home base
    Setting<int> sendType{"sendType"};        // 0: to the whole base
    Setting<int> eventType{"eventType"};      // a TutorialMessage::ID
    Setting<EnumCategory> _category{"_category"};
    Setting<std::int64_t> _kind{"_kind"};
    void enter() override {
        const std::uint64_t building = sendType == 0 ? 0 : ObjID::MakeContentID(_category.value, _kind.value);
        publish(TutorialMessage{static_cast<TutorialMessage::ID>(eventType.value), building});
    }
};
static const Named<Tutorial_SendEventClip> s_sendEvent;

}  // namespace game
