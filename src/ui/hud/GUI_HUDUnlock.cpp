/*
 * Draws a lock as open or closed and handles a touch on it. With a building kind, the touch goes
 * through UnlockBuilding to AskOrExplain, which checks the requirements in the building's table
 * row: if they are met the unlock request is sent, otherwise a message box names what is missing.
 * Without a kind, the touch runs the callback from the parameter. AskOrExplain is static and takes
 * the request as a function, so it needs no lock display.
 */
#include "ui/hud/GUI_HUDUnlock.h"

#include "core/text/Format.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/DistrictContainer.h"
#include "model/player/Requirements.h"
#include "net/proto/GS_BUILDING.h"
#include "requests/Base.h"
#include "ui/controls/RequirementNavigation.h"
#include "ui/messages/MessageBox.h"
#include "world/camera/TerritoryFocus.h"

namespace game {

// Text keys for the opening of the message. For a kind that is not listed the opening stays empty,
// and the message begins with the blank line.
static constexpr std::pair<eBuildingKind, std::string_view> kLeads[] = {
    {eBuildingKind::MARKET, "BASE_UI_POPUP_LOCK_MARKET"},
    {eBuildingKind::MISSILE_CENTER, "BASE_UI_POPUP_LOCK_DEFENSEBASE"},
    {eBuildingKind::BUNKER, "BASE_UI_POPUP_LOCK_BUNKER"},
    {eBuildingKind::SECRETSAFE, "BASE_UI_POPUP_LOCK_SECRET_WEAPON"},
    {eBuildingKind::OPERATIONCENTER, "BASE_UI_POPUP_LOCK_SECRET_OPERATION"},
    {eBuildingKind::EQUIPMENT_FACTORY, "BASE_UI_POPUP_LOCK_WORKSHOP"},
    {eBuildingKind::POWCAMP, "BASE_UI_POPUP_LOCK_POWCAMP"},
    {eBuildingKind::VEHICLE_FACTORY, "BASE_UI_POPUP_LOCK_VEHICLE_FACTORY"},
};

std::string GUI_HUDUnlock::GetUnlockRequirementMessage(std::string_view requiredBuilding, std::int64_t requiredLevel,
                                                       eBuildingKind kind) {
    std::string message;
    for (const auto& [building, lead] : kLeads) {
        if (building == kind) message = Util::Text(lead);
    }
    return message + "\n\n" + Util::TextFormat("BASE_UI_POPUP_LOCK_OPEN_CONDITION", requiredBuilding, requiredLevel);
}

void GUI_HUDUnlock::OnBuilt() {
    using Me = GUI_HUDUnlock;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_unLock, &Me::OnClick);
}
void GUI_HUDUnlock::ShowAll() {
    Util::SpriteTo(spr_unLock, m_param.openable ? "SPR_BUILDING_UNLOCK" : "SPR_BUILDING_LOCK");
    Show(fx_ui_unlock, m_param.openable);
}

void GUI_HUDUnlock::OnClick() {
    // A default kind means that the lock stands for no building, and the callback takes the touch.
    if (m_param.kind != eBuildingKind()) return UnlockBuilding();
    // The callback is taken out of the parameter before it runs, so a second touch finds nothing
    // to call, and the running function does not depend on m_param any more.
    if (const auto touched = std::exchange(m_param.ClickCB, nullptr)) touched();
}

void GUI_HUDUnlock::UnlockBuilding() {
    const auto building = User::BuildingContainer().FindBuilding(m_param.kind);
    const bool isAllowed = User::DistrictContainer().CheckUnlockBuilding(static_cast<std::uint64_t>(m_param.kind));
    // Both must hold to stop here: an enabled building that the district check refuses still goes
    // on to AskOrExplain.
    if (building && building->BuildingStatus == eBuildingStatus::Enable && isAllowed) return;
    // AskOrExplain calls this function before it returns or not at all, so capturing this is
    // enough.
    AskOrExplain(m_param.kind, [this] {
        AskOnce<proto::GS_BUILDING_UNLOCK_ACK>(SendHandle::SendGS_BUILDING_UNLOCK_REQ, m_param.kind);
    });
}
void GUI_HUDUnlock::AskOrExplain(eBuildingKind kind, const std::function<void()>& ask) {
    const auto* const row = COMMON_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(kind));
    if (!row) return;
    if (Util::VerifyRequirements(row->Requirements)) {
        ask();
        // Only the missile center moves the camera, and only if the player's container has one to
        // move to.
        const bool isFarOff = kind == eBuildingKind::MISSILE_CENTER && User::BuildingContainer().MissileCenter();
        if (isFarOff) Util::MovToTerritoryBuildingPosition(kind, {.showHUD = false});
        return;
    }
    // Names the first building that is missing, and offers to lead the player there.
    const auto required = std::ranges::find_if(row->Requirements, [](const ObjID& each) {
        // Unmet requirements of other categories are passed over, because the message can name
        // only a building.
        return each.Category() == EnumCategory::Building && !Util::VerifyRequirement(each);
    });
    // If no building is missing, the id stays empty. Name and message are then empty as well,
    // provided the table has no row for such an id.
    const ObjID missing = required == row->Requirements.end() ? ObjID() : *required;
    const auto* const other = COMMON_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(missing.KIND()));
    const std::string name = other ? Util::Text(other->Name) : "";
    // The requirement's id holds both parts of the condition: the kind, used for the name above,
    // and the level in Value1.
    const std::string message = other ? GetUnlockRequirementMessage(name, missing.Value1(), kind) : "";
    // The id is copied, since the answer may come after this method has returned.
    const auto answered = [missing](const MessageBox::Feedback& answer) {
        if (answer.Yes()) Util::GotoForRequirement(missing);
    };
    MessageBox::Show(Util::Text(row->Name), message, answered,
                     {Util::TextFormat("COMMON_UI_BUTTON_LINK_TARGET", name), Util::Text("COMMON_UI_BUTTON_CANCEL")});
}

static const Named<GUI_HUDUnlock> s_named;

}  // namespace game
