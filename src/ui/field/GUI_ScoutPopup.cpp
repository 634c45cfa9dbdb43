/*
 * Shows both ends of a scouting trip, from the player's nearest ready base to the target, and
 * sends the scouts off. The target's details are fetched first and the popup opens from the
 * answer; Begin then takes a snapshot of both ends, which the drawing, the travel time and the
 * order itself work from. For a resource with an enemy gatherer, a further request brings his name
 * and portrait, which change how the target looks but not its id or cell. A click on the scout
 * button checks the snapshot against the field as it is by then.
 */
#include "ui/field/GUI_ScoutPopup.h"

#include <cmath>

#include "core/content/Defines.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectUIData.h"
#include "model/field/FieldPoint.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "model/mail/MailDetailContainer.h"
#include "model/mail/MailObj.h"
#include "model/troops/Departures.h"
#include "model/troops/SquadRules.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_FIELD.h"
#include "requests/Field.h"
#include "ui/mail/GUI_MailBoxWindow.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_ScoutPopup::OpenFor(const ObjID& target) {
    // The id is captured by value because the answer may come after the caller's own id is gone.
    // If the answer holds no object, nothing opens.
    Field::FieldObjectContainer().CallFieldObjectDetail(target, [target](const FieldObjectContainer::Object& object) {
        if (object) Open<GUI_ScoutPopup>({.target = target});
    });
}

void GUI_ScoutPopup::OnBuilt() {
    using Me = GUI_ScoutPopup;
    NeedParam(m_param, &Me::Begin);
    Asks(&Me::AskWhoGathers);
    Draws(&Me::ShowAll);
    Draws(&Me::ShowReport, {ID::DATA_BASE_INFO_MAIL, ID::DATA_BASE_INFO_MAIL_DETAIL});
    BindControlEvent(btnScout, &Me::OnClickScout);
    BindControlEvent(btnLastestScout, &Me::OnClickReport);
    BindControlToOnPlaySfx(btnScout, Defines::SFX_FIELD_OBSERVATION);
    BindControlToOnPlaySfx(btnLastestScout, Defines::SFX_FIELD_OBSERVATION);
    ReceivePacket(&Me::OnData);
    // The age of the report grows without any change of data, so it needs a timer besides the mail
    // updates.
    Every(1s, &Me::ShowReport);
}

// The nearest of the player's base and his finished outposts; empty if he has none.
static ObjID StartFor(const FieldObjectData& target) {
    ObjID nearest;
    int best = INT32_MAX;
    for (const auto& isle : Field::FieldObjectContainer().MyIsles()) {
        // The cast gives null for an isle that is not an outpost, and such an isle counts as
        // ready.
        const auto outpost = std::dynamic_pointer_cast<const FODIsleOutpost>(isle);
        const bool isReady = !outpost || (outpost->Status != EnumOutpostStatus::None &&
                                          outpost->Status != EnumOutpostStatus::Constructing);
        // The fraction is cut off before comparing: offsets of 3 and 4 give 5, and 3 and 5 give
        // 5.83 and so 5 as well. On such a tie the isle that comes first in the list stays.
        const int distance = static_cast<int>(std::hypot(isle->PosX - target.PosX, isle->PosY - target.PosY));
        if (!isReady || distance >= best) continue;
        best = distance;
        nearest = isle->MyObjID;
    }
    return nearest;
}
GUI_ScoutPopup::Place GUI_ScoutPopup::PlaceOf(const ObjID& object) {
    const auto data = Field::FieldObjectContainer().GetData(object);
    if (!data) return {};
    Place place{object, data->Cell(),
                Util::MakeFieldObjectUIData_FieldObject(object, Util::FieldObjectInfoForUI::UIType::UI_00)};
    place.look.Level = data->Level;
    place.look.GuildNick = data->GuildNick;
    return place;
}
void GUI_ScoutPopup::Begin() {
    // Everything is emptied first, so a target that is no longer on the field leaves an empty id,
    // by which OnOpened knows to close the popup.
    m_start = m_target = {};
    m_gatherer = {};
    const auto target = Field::FieldObjectContainer().GetData(m_param.target);
    if (!target) return;
    m_start = PlaceOf(StartFor(*target));
    m_target = PlaceOf(m_param.target);
}
void GUI_ScoutPopup::OnOpened(const Param&) {
    if (m_target.id.IsEmpty()) Close();
}

// If an enemy gathers from the resource, the popup shows him instead of the resource.
void GUI_ScoutPopup::AskWhoGathers() {
    if (m_target.id.Category() != EnumCategory::IsleResource) return;
    // The first enemy march settles it: one request goes out and further gatherers are not looked
    // at. Without an enemy, m_gatherer stays empty and OnData ignores what arrives.
    for (const auto& march : Field::FieldTaskContainer().GetDataByTargetID(m_target.id, EnumFieldTaskKind::Move,
                                                                           EnumFieldTaskState::CollectResource)) {
        if (!Util::IsEnemyFieldTask(*march)) continue;
        m_gatherer = march->OwnerID;
        FieldPoint place;
        place.GameObjID = march->DefenderID;
        place.PosX = march->TargetPosX;
        place.PosY = march->TargetPosY;
        return void(SendHandle::SendGS_FIELD_OBJECT_DATA_REQ({place}));
    }
}
void GUI_ScoutPopup::OnData(const proto::GS_FIELD_OBJECT_DATA_ACK& answer) {
    if (m_gatherer.IsEmpty()) return;
    for (const auto& record : answer.FieldPointData()) {
        FieldPoint player;
        player.SetData(record);
        // The resource popup handles the same kind of answer, so a record counts only if it is
        // about the awaited gatherer and has a name.
        if (player.GameObjID != m_gatherer || player.Name.empty()) continue;
        m_target.look.Name = player.Name;
        m_target.look.GuildNick = player.GuildNick;
        // This also turns the level plate red in ShowSide. The level itself stays that of the
        // resource.
        m_target.look.TagTarget = EnumNameTagTarget::Enemy;
        m_target.look.IconKey = Util::GetSpriteToHeroPortraitRoundKey(player.ImageID);
        return ShowAll();
    }
}

static void ShowSide(const GUI_ScoutPopup::Side& side, const Util::FieldObjectInfoForUI& look) {
    const bool isFriend = look.TagTarget == EnumNameTagTarget::Me || look.TagTarget == EnumNameTagTarget::Ally;
    side.lblName->text =
        Util::MakeNameTagText("", look.GuildNick, look.Name, TagLook{EnumNameTagType::Field_UI, look.TagTarget});
    Util::SetLevelUI(side.lblLevelUI, side.sprLevelUIBG, look.Level,
                     isFriend ? Util::LevelPlate::Normal : Util::LevelPlate::Red);
    Util::SpriteTo(side.sprPortrait, look.IconKey);
}
void GUI_ScoutPopup::ShowAll() {
    ShowSide(*start, m_start.look);
    ShowSide(*target, m_target.look);
    // Straight-line distance between the two cells, cut to a whole number: 30 across and 40 up
    // give 50.
    const auto distance =
        static_cast<std::int64_t>(std::hypot(m_target.cell.x - m_start.cell.x, m_target.cell.y - m_start.cell.y));
    lblDistanceValue->text = Util::GetTextDistance(distance);
    // If no travel time can be worked out, zero is shown.
    const auto way = CalcMoveInterval(EnumFieldTaskKind::Scout, {}, m_start.id, m_target.id, m_target.id);
    lblTimeValue->text = Util::TimeSpanToDigitalString(way.value_or(0), {.absolutely = true});
}
void GUI_ScoutPopup::ShowReport() {
    const auto report = User::MailDetailContainer().FindFreshScoutMail(m_param.target);
    SetUsable(btnLastestScout, report != nullptr);
    lblLastestScoutTime->text =
        report ? Util::TextFormat("COMMON_UTIL_FUNCTION_TIME_BEFORE",
                                  Util::RealTimeSpanToString(report->BeginTime * 1000, {.absolutely = true}))
               : Util::Text("COMMON_UI_EMPTY");
}

// The first check that fails decides the message, and the popup closes after a refusal as well as
// after an order. Only a missing start leaves it open and does nothing.
void GUI_ScoutPopup::OnClickScout() {
    if (m_start.id.IsEmpty()) return;
    const auto target = Field::FieldObjectContainer().GetData(m_target.id);
    if (!target) {
        // The order names the target by id alone, so without this comparison the scouts could
        // leave for a cell other than the one whose distance and time were shown.
        ToastMessage::Show(Util::Text("E_FIELD_OBJECT_NOT_FOUND"));
    } else if (target->Cell() != m_target.cell) {
        ToastMessage::Show(Util::Text("COMMON_MESSAGE_FAIL_LOCATION_TAEGET"));
    } else if (Util::GetActiveTroopSlotCount() <= Util::GetTroopSlotUseInfo().Count()) {
        ToastMessage::Show(Util::Text("E_FIELD_TASK_WORKING_LIMIT_OVER"));
    } else {
        SendHandle::SendGS_FIELD_TASK_CREATE_REQ(
            {.startID = m_start.id, .targetID = m_target.id, .kind = EnumFieldTaskKind::Scout});
    }
    Close();
}
void GUI_ScoutPopup::OnClickReport() {
    if (m_start.id.IsEmpty()) return;
    Open<GUI_MailBoxWindow>({.eCategory = GUI_MailBoxWindow::UICategory::REPORT});
    Close();
}

static const Named<GUI_ScoutPopup> s_named;

}  // namespace game
