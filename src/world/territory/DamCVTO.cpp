/*
 * Shows the dam's water once a tutorial is complete, or starts it when a tutorial message asks for
 * it. Whether the water object is active is the state that both ways share: they start the water
 * only while it is inactive, so neither restarts an animation that already runs.
 */
#include "core/events/Hear.h"
#include "engine/Animator.h"
#include "engine/Broker.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/missions/TutorialContainer.h"
#include "world/territory/TutorialMessage.h"
#include "world/territory/WOViewTerritory.h"

namespace game {

static constexpr std::int64_t kTutorial = 1000;  // the water runs once this tutorial is complete

class DamCVTO final : public WOViewTerritory {
public:
    Bound<Animator> m_fx_Water{"m_fx_Water"};

    ObjID OID() const override { return BuildingContainer::IDOf(eBuildingKind::DAM); }
    void awake() override {
        WOViewTerritory::awake();
        // Hides the water first, since ShowWater does nothing while it is active.
        Flow("");
        ShowWater();
        // The first base is made before the player's data have come.
        HearAtOnce(this, &DamCVTO::ShowWater, {GameEvent::ID::STAGE_ENTER_TERRITORY});
        subscribe<TutorialMessage>({this, &DamCVTO::OnTutorial});
    }

private:
    void ShowWater() {
        if (!m_fx_Water->active() && User::TutorialContainer().IsCompleted(kTutorial)) Flow("dam");
    }
    void Flow(std::string_view state) const {
        // The object is activated before its animation is played.
        m_fx_Water->object().setActive(!state.empty());
        if (!state.empty()) m_fx_Water->play(state);
    }
    void OnTutorial(const TutorialMessage& message) {
        // A message without a contentID passes; one with another building's is ignored.
        if (message.contentID && message.contentID != OID().ContentID()) return;
        if (message.event == TutorialMessage::StartDamWater && !m_fx_Water->active()) Flow("star_dam");
    }
};

static const Named<DamCVTO> s_named;

}  // namespace game
