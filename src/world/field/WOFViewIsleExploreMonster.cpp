/*
 * Shows a monster that exists only for this player, built from a PrivatePawn. Show may be called
 * again and again: it moves the view each time but creates units and the touch area only with the
 * first pawn. It ends in MakeWay, which looks for other objects on the monster's cells. OID is
 * empty until Show has stored a pawn, so Show must come before the other calls.
 */
#include "world/field/WOFViewIsleExploreMonster.h"

#include "core/Enums.h"
#include "core/FieldCell.h"
#include "core/content/Defines.h"
#include "data/tables/COMMON_FIELD_EXPLORE_MONSTER_INFO.h"
#include "model/field/PrivatePawnContainer.h"
#include "requests/Field.h"
#include "world/WorldPlates.h"
#include "world/camera/Picking.h"
#include "world/field/FieldOrders.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOFViewCellCluster.h"
#include "world/field/WOViewField.h"
#include "world/sound/SoundManager.h"
#include "world/troops/MonsterUnits.h"

namespace game {

static const COMMON_FIELD_EXPLORE_MONSTER_INFO::tagTABLE* RowOf(const ObjID& id) {
    return COMMON_FIELD_EXPLORE_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
}

ObjID WOFViewIsleExploreMonster::OID() const {
    return m_pawn ? m_pawn->MyObjID : ObjID();
}

void WOFViewIsleExploreMonster::Show(const Ptr<const PrivatePawn>& pawn) {
    // The exchange stores the new pawn and returns the old one, which is null only the first time.
    // It has to happen before Create, because OID reads m_pawn.
    const bool isNew = !std::exchange(m_pawn, pawn);
    object().localPosition = {pawn->PosX, 0, pawn->PosY};
    const auto* const row = RowOf(pawn->MyObjID);
    if (isNew && row) {
        object().getOrAdd<MonsterUnits>().Create(OID(), row->CategoryKindPosList);
        // A volume of 0 still gets a touch area of size 1.
        Util::MakeTouchable(object(), engine::Vec3(std::max(pawn->Volume, 1)));
    }
    if (WorldPlates* const plates = WorldPlates::Instance()) {
        plates->Open(this, Plate::Name{.AlwaysShowName = false});
    }
    MakeWay();
}

// What others build there comes first. The server is told only once.
void WOFViewIsleExploreMonster::MakeWay() {
    // Walks the square row by row: with a volume of 3, i = 5 is the cell at x + 2, y + 1. The flag
    // in the condition ends the loop at the first occupied cell and skips it in later calls.
    for (int i = 0; !m_hasMadeWay && i < m_pawn->Volume * m_pawn->Volume; ++i) {
        const FieldCell cell{m_pawn->PosX + i % m_pawn->Volume, m_pawn->PosY + i / m_pawn->Volume};
        if (!WFieldObjContainer::OccupiedBy(cell)) continue;
        m_hasMadeWay = true;
        SendHandle::SendGS_EXPLORE_MONSTER_DESTROY_REQ(OID());
    }
}

double WOFViewIsleExploreMonster::Leave() {
    constexpr double kExplodes = 1.6;
    PlayExplosionOf(OID(), object());
    return kExplodes;
}

void WOFViewIsleExploreMonster::OnClick() {
    WFieldObjContainer::HideTarget();
    WOFViewCellCluster::Remove();
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_CLICK);
    if (const auto* const row = RowOf(OID())) FieldOrders::Explore(row->ExploreBattleKIND);
}

}  // namespace game
