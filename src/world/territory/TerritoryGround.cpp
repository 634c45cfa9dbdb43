/*
 * Shows one of two areas on the ground by the state of one tutorial, and hides the whole ground
 * while a cutscene runs. ShowAreas makes the choice from the user's model: when the object is
 * enabled, when the stage is entered and when the tutorial is reported complete. The machine gun's
 * view overrides that choice for its own area until ShowAreas runs again.
 */
#include "core/GameFlow.h"
#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "engine/Bound.h"
#include "engine/Collider.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/missions/TutorialContainer.h"
#include "world/WorldPlates.h"
#include "world/modes/MachineGunViewManager.h"

namespace game {

// Free ground of the home base. Until the machine gun's tutorial is complete, the machine gun's area is here; later
// there is a place for resources.
class TerritoryGround final : public Component {
public:
    static void describe(Class<TerritoryGround>& c) { c.message<&TerritoryGround::OnClick>("OnClick"); }
    Bound<SceneObject> m_NanoModeObjectRoot{"m_NanoModeObjectRoot"}, m_ResourceGroundPoint{"m_ResourceGroundPoint"};

    void awake() override {
        object().layer = Defines::LAYER_Ground;
        object().tag = Defines::TAG_PlateCollition;
        object().getOrAdd<GroundCollider>();
        Hear(this, &TerritoryGround::OnTutorial);
        // The first base is made before the player's data have come.
        HearAtOnce(this, &TerritoryGround::ShowAreas, {GameEvent::ID::STAGE_ENTER_TERRITORY});
        // Once the tutorial is complete, ShowAreas leaves the gun's area off, so it has to come
        // back here while the gun's view is open. The event's parameter isn't read; the manager is
        // asked instead.
        const auto onView = [this](std::string_view, const EventParam&) {
            m_NanoModeObjectRoot->setActive(MachineGunViewManager::IsOpened());
        };
        auto& events = GameEventHandler::Instance().Dispatcher();
        events.AttachListener({*this, onView}, eEventPriority::Lowest, {GameEvent::ID::UI_MACHINEGUN_OPEN_STATE});
        const auto onCutscene = [this](std::string_view, const EventParam& param) {
            const auto* const change = param.As<game::CUTSCENE_STATE_CHANGE>();
            // Switching the object on again runs onEnable, so a tutorial completed during the
            // scene is taken into account.
            if (change) object().setActive(!change->IsStarted);  // events also reach a hidden object
        };
        events.AttachListener({*this, onCutscene}, eEventPriority::Lowest, {GameEvent::ID::CUTSCENE_STATE_CHANGE});
    }
    void onEnable() override { ShowAreas(); }
    void OnClick() {
        if (WorldPlates* const plates = WorldPlates::Instance()) plates->CloseTerritoryObjectMenu();
    }

private:
    void OnTutorial(const DATA_BASE_INFO_TUTORIAL& changed) {
        if (changed.IsCompleted(COMMON_MACHINEGUNMODE::TUTORIAL_END_KIND)) ShowAreas();
    }
    // Reads the model, not the message, so the model must already hold the change when OnTutorial
    // calls this.
    void ShowAreas() {
        const bool isLearned = User::TutorialContainer().IsCompleted(COMMON_MACHINEGUNMODE::TUTORIAL_END_KIND);
        m_NanoModeObjectRoot->setActive(!isLearned);
        m_ResourceGroundPoint->setActive(isLearned);
    }
};

static const Named<TerritoryGround> s_named;

}  // namespace game
