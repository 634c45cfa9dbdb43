/*
 * Draws one notice icon and decides what a touch on it does, both by the hudtype of its parameter.
 * OnBuilt connects the parameter, the drawing, the button and a refresh on building data, and
 * IconOf turns type and product kind into the sprite key that ShowAll needs. OnClick then asks for
 * the barrack reward, passes the click on to the owner object or opens the event popup. The
 * barrack notice goes away by itself once the barrack's ReceiveFlag is set.
 */
#include "ui/hud/GUI_HUDNoticePuppetIcon.h"

#include "data/rows/IQDTEventData.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_HARBOR_EVENT.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/events/MissionEventManager.h"
#include "model/events/ScheduleObj.h"
#include "net/proto/GS_BUILDING.h"
#include "platform/shop/RouletteEvents.h"
#include "requests/Base.h"
#include "ui/events/GUI_EventPopup.h"
#include "ui/hud/ProductIcon.h"
#include "ui/system/GUIScene.h"

namespace game {
using enum GUI_HUDNoticePuppetIcon::HUDType;

// An empty key means that there is no picture: the table has no row, a harbour kind has neither
// schedule nor event, or the type has no case here.
static std::string_view IconOf(GUI_HUDNoticePuppetIcon::HUDType type, std::uint64_t kind) {
    switch (type) {
        case BarrackOfficerReward: {
            const auto* const row = CLIENT_WORLDOBJECTORDER_INFO::Instance().GetTABLE("BarrackOfficerReward");
            return row ? row->IconSpriteKey : std::string_view();
        }
        case HeroHudICon:
            return ProductIcon(EnumCategory::Hero, static_cast<std::int64_t>(kind));
        case NanoModeActiveICon:
            return "MONSTER_NANO_01";
        case RunWayIcon:
            return "SPR_RUNWAY";
        case NanoDefenceMode:
            return "SPR_NANO_INFO";
        // The roulette kind is looked up in the harbour table first. Other kinds, and a roulette
        // kind without a row, take the tab sprite of the mission event that is scheduled for them.
        case HarborEvent: {
            const auto& events = CLIENT_HARBOR_EVENT::Instance();
            const auto* const row =
                kind == events.ROULETTE_EVENT_KIND ? events.GetEVENTINFO(static_cast<std::int64_t>(kind)) : nullptr;
            if (row) return row->SpriteKey;
            const auto schedule = MissionEventManager::GetScheduleByHarborEvent(static_cast<std::int64_t>(kind));
            const auto* const event = schedule ? MissionEventManager::Get_EventClientQDT(schedule->MyObjID) : nullptr;
            return event ? event->GetTabSpriteKey() : std::string_view();
        }
        default:
            return {};
    }
}

void GUI_HUDNoticePuppetIcon::OnBuilt() {
    using Me = GUI_HUDNoticePuppetIcon;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    RefreshOn({ID::DATA_BASE_INFO_BUILDING}, &Me::CloseOnceReceived);
    BindControlEvent(m_btnAction, &Me::OnClick);
}
void GUI_HUDNoticePuppetIcon::CloseOnceReceived() {
    const auto barrack = User::BuildingContainer().Barrack();
    // OnClick only sends the request and leaves the notice open; it closes here, when the building
    // data show the reward as received.
    if (m_param.hudtype == BarrackOfficerReward && barrack && barrack->ReceiveFlag) Close();
}
void GUI_HUDNoticePuppetIcon::ShowAll() {
    m_goRoot->localScale = Vec3(m_param.hudSize);
    m_sprIcon->spriteName = {};  // it may still be the previous notice's
    Util::SpriteTo(m_sprIcon, IconOf(m_param.hudtype, m_param.productKind));
    // A monster or hero notice sits at y = 100, a barrack notice at 0. HarborEvent counts as high
    // too, but has its own place at (-25, 170).
    const bool isHigh = m_param.hudtype != None && m_param.hudtype != BarrackOfficerReward;
    tf_Panel->localPosition = m_param.hudtype == HarborEvent ? Vec3(-25, 170, 0) : Vec3(0, isHigh ? 100 : 0, 0);
    m_Animator->setEnabled(m_param.hudtype != HeroHudICon);
    // The count label lies inside the mark, so a count of 0 hides both. With isNoCount and a count
    // of 3 the mark shows without a number.
    Show(m_goNewMark, m_param.newCount > 0);
    m_lblRewardCount->text = m_param.isNoCount ? "" : std::to_string(m_param.newCount);
}
float GUI_HUDNoticePuppetIcon::ScaleAt(const WorldUIScale& zoom) const {
    return m_param.hudtype == HarborEvent ? LeveledScale(zoom) : BillboardDisplay::ScaleAt(zoom);
}

void GUI_HUDNoticePuppetIcon::OpenEvent() const {
    const auto schedule = MissionEventManager::GetScheduleByHarborEvent(static_cast<std::int64_t>(m_param.productKind));
    // Without a schedule for this kind the popup opens on the first roulette event.
    Open<GUI_EventPopup>({.eventID = schedule ? schedule->MyObjID : Util::GetFirstRouletteEventID()});
}
void GUI_HUDNoticePuppetIcon::OnClick() {
    switch (m_param.hudtype) {
        case BarrackOfficerReward: {
            const auto barrack = User::BuildingContainer().Barrack();
            // Nothing is sent without a barrack or after the reward has been received.
            if (barrack && !barrack->ReceiveFlag) {
                AskOnce<proto::GS_BUILDING_REWARD_ACK>(SendHandle::SendGS_BUILDING_REWARD_REQ, eBuildingKind::BARRACK);
            }
            break;
        }
        case NanoModeActiveICon:
        case RunWayIcon:
        case NanoDefenceMode:
            if (m_param.OwnerObecjt) m_param.OwnerObecjt->send("OnClick");
            break;
        case HarborEvent:
            OpenEvent();
            break;
        default:
            break;
    }
}

static const Named<GUI_HUDNoticePuppetIcon> s_named;

}  // namespace game
