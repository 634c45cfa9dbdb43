/*
 * Runs one endless routine that looks up the castle's level at intervals and shows the text of
 * that level in a bubble.
 */
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "world/territory/PuppetLine.h"
#include "world/territory/WOViewTerritory.h"

namespace game {

// Lets the castle say something now and then that fits its level.
class CastleTalk final : public WOViewTerritory {
public:
    ObjID OID() const override { return {}; }

protected:
    void OnRefresh() override {
        // A refresh can come many times, but only one routine may talk.
        if (!m_talk) m_talk = run(Talk());
    }

private:
    Routine Talk() {
        // The wait is the loop's step, so the first try comes at once and a continue waits too.
        // Otherwise a castle without a text would keep the loop spinning.
        for (;; co_await seconds(COMMON_BUILDING_CASTLE_INFO::CASTLE_BUBBLE_DELAY_TIME)) {
            // Looked up anew each time, since the level may have risen during the wait.
            const auto castle = User::BuildingContainer().Castle();
            const auto* const row =
                castle ? COMMON_BUILDING_CASTLE_INFO::Instance().GetTABLE(castle->BuildingLevel) : nullptr;
            if (!row || row->BubbleTextKey.empty()) continue;
            m_line.Say(object(), PuppetView::IDOf(eBuildingKind::HEAD_QUARTER), Util::Text(row->BubbleTextKey),
                       COMMON_BUILDING_CASTLE_INFO::CASTLE_BUBBLE_MAINTAIN_TIME, {.isBig = true});
        }
    }

    RoutineHandle m_talk;
    PuppetLine m_line;
};

static const Named<CastleTalk> s_named;

}  // namespace game
