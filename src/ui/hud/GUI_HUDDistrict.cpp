/*
 * Labels a locked district from its table row and answers a touch on the lock. The row is looked
 * up anew from the owner's ID for drawing and for each touch, so the plate holds no state of its
 * own; without a row it closes. The category of the row's BattleID decides which window a touch
 * opens.
 */
#include "ui/hud/GUI_HUDDistrict.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "engine/Named.h"
#include "requests/FunnelLog.h"
#include "ui/field/GUI_SectorOpen.h"
#include "ui/missions/GUI_SuppressionPopup2.h"
#include "ui/system/GUIScene.h"
#include "world/camera/GameCameraController.h"

namespace game {

static const COMMON_DISTRICT_INFO::tagDISTRICT* DistrictRow(const ObjID& district) {
    // KIND means a district only within this category, so other IDs are turned away before the
    // lookup.
    if (district.Category() != EnumCategory::District) return nullptr;
    return COMMON_DISTRICT_INFO::Instance().GetDISTRICT(static_cast<std::int64_t>(district.KIND()));
}

void GUI_HUDDistrict::OnBuilt() {
    using Me = GUI_HUDDistrict;
    Draws(&Me::ShowAll);
    BindControlEvent(m_btnLock, &Me::OnClickUnlock);
}
void GUI_HUDDistrict::ShowAll() {
    const auto* const row = DistrictRow(OwnerObjID());
    if (!row) return Close();
    m_lblName->text = Util::TextFormat("BASE_UI_DISTRICT_DETAIL_DESC_01", row->KIND);
    Util::SpriteTo(m_spriteLock, row->HUDSpriteKey);
}

void GUI_HUDDistrict::OnClickUnlock() {
    const auto* const row = DistrictRow(OwnerObjID());
    if (!row) return;
    GameCameraController::SetTargetPos(m_btnLock->object().position(), {.height = HeightCorrection::CALCULATE});
    // The camera has already been sent to the lock, but a district without a BattleID opens no
    // window and logs nothing.
    if (row->BattleID.IsEmpty()) return;
    if (row->BattleID.Category() == EnumCategory::ExploreBattle) {
        game::Open<GUI_SuppressionPopup2>({.stageKind = static_cast<std::int64_t>(row->BattleID.KIND())});
    }
    // This window gets the plate's own district, not the one that BattleID names.
    if (row->BattleID.Category() == EnumCategory::District) game::Open<GUI_SectorOpen>({.district = row->KIND});
    Util::SendFunnelLog(ObjID(EnumCategory::HUD, EnumCategory::District, OwnerObjID().KIND()));
}

static const Named<GUI_HUDDistrict> s_named;

}  // namespace game
