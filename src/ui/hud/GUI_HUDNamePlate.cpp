/*
 * Fills one of four layouts from the object's data: name with level, level only, city, or raid.
 * Draw chooses the layout and writes the texts, and runs again when the object is selected or its
 * scout information changes. OnLoop handles what depends on time and camera, and learns the chosen
 * layout from the groups that are active. All plates share ShowNameObjID, which gives a name to a
 * plate whose parameter doesn't ask for one.
 */
#include "ui/hud/GUI_HUDNamePlate.h"

#include "core/time/GameTimer.h"
#include "data/shown/CategoryNames.h"
#include "data/shown/FieldObjectInfoForUI.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_FIELD_SETTING.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/field/FieldObjectUIData.h"
#include "model/guild/GuildInvaderEventContainer.h"
#include "model/guild/MyGuild.h"
#include "model/mail/MailDetailContainer.h"
#include "model/mail/MailObj.h"
#include "world/camera/GameCameraController.h"

namespace game {

void GUI_HUDNamePlate::OnBuilt() {
    using Me = GUI_HUDNamePlate;
    TakeParam(m_param);
    Draws(&Me::Draw);
    ReceiveGameEvent(&Me::OnSelected);
    ReceiveGameEvent(&Me::OnScouted);
}
void GUI_HUDNamePlate::OnSelected(const UI_SHOW_FIELD_SELECT_MENU& object) {
    // Draw reads ShowNameObjID, so the new ID must be set before this event arrives, or the name
    // won't appear.
    if (object.TargetOID == OwnerObjID()) Draw();
}
void GUI_HUDNamePlate::OnScouted(const UI_NAMETAG_SCOUNTINFO_CHANGE& object) {
    if (object.TargetOID == OwnerObjID()) Draw();
}

void GUI_HUDNamePlate::Draw() {
    const bool isPawn = OwnerObjID().Category() == EnumCategory::IsleExploreMonster;
    // Both functions give the same kind of info, so the rest of Draw needn't tell a pawn from
    // other objects.
    const auto describe = isPawn ? &Util::MakeFieldObjectUIData_PrivatePawn : &Util::MakeFieldObjectUIData_FieldObject;
    const auto info = describe(OwnerObjID(), Util::FieldObjectInfoForUI::UIType::UI_NameTag);
    const bool isCity = OwnerObjID().Category() == EnumCategory::City;
    const bool isRaid = !isCity && m_param.isMyGuildRaidMonster;
    const bool isNamed = m_param.AlwaysShowName || OwnerObjID() == ShowNameObjID;
    // City comes before raid, and raid before the name, so exactly one of the four groups is
    // shown.
    Show(&m_goLevelName.object(), !isCity && !isRaid && isNamed);
    Show(&m_goLevelOnly.object(), !isCity && !isRaid && !isNamed);
    // The label's parent is the whole group m_goCity.
    Show(m_lblNameCity->object().parent(), isCity);
    Show(&m_goRaid.object(), isRaid);

    // An unknown object shows no name. The plate must not keep the name of its last object.
    const TagLook look{EnumNameTagType::Field, info.TagTarget};
    const std::string name = info.IsValid ? Util::MakeNameTagText("", info.GuildNick, info.Name, look) : "";
    const bool hasLevel = info.IsValid && info.IsValidLevel();
    const std::string level = hasLevel ? Util::MakeTextLevelTagOnly(std::to_string(info.Level), look) : "";
    for (Label* label : {m_goLevelName->m_lblName.get(), m_lblNameCity.get(), m_goRaid->m_lblNameRaid.get()}) {
        label->text = name;
    }
    for (Label* label :
         {m_goLevelName->m_lblLevel.get(), m_goLevelOnly->m_lblLevelOnly.get(), m_goRaid->m_lblRoundRaid.get()}) {
        label->text = level;
        Show(label, hasLevel);
    }
    Util::SpriteToLevelBG(m_goLevelName->m_sprLevelBG, look);
    Util::SpriteToLevelBG(m_goLevelOnly->m_sprLevelOnlyBG, look);
    if (isRaid) m_goRaid->m_prgHP->value = clamp01(m_param.HPRate);
    // Rank, role and scout mark exist only in m_goLevelName, so the other layouts are finished
    // here.
    if (isCity || isRaid || !isNamed) return;
    Util::SetCommanderRankUI(m_goLevelName->m_wrapper_Rank, info.CommanderRank);
    ShowRole(info.RoleKind);
    Show(m_goLevelName->m_goHaveScoutInfo, User::MailDetailContainer().FindFreshScoutMail(OwnerObjID()) != nullptr);
}

// A chief's title goes to a label of its own without a colour code. Any other role uses the normal
// label, in red for Wanted and sky blue for the rest. Without a role both groups are hidden, so
// their old texts don't matter.
void GUI_HUDNamePlate::ShowRole(std::int64_t roleKind) {
    const auto* const role = COMMON_ROLE_INFO::Instance().GetTABLE(roleKind);
    const bool isChief = role && role->Type == EnumRoleType::Chief;
    Show(m_goLevelName->lblChiefRole->object().parent(), isChief);
    Show(m_goLevelName->lblNormalRole->object().parent(), role && !isChief);
    if (!role) return;
    const std::string title = Util::ChatRoleTitle(roleKind);
    m_goLevelName->lblChiefRole->text = title;
    const FONT_COLOR color = role->Type == EnumRoleType::Wanted ? FONT_COLOR::RED_1 : FONT_COLOR::SKYBLUE_2;
    m_goLevelName->lblNormalRole->text = Util::MakeLabelColorBBCodeText(title, color);
}

void GUI_HUDNamePlate::OnLoop() {
    const bool isRaid = m_goRaid.object().active();
    // The event is updated with each new round, the monster isn't.
    if (const auto raid = isRaid ? MyGuild::GuildInvaderEventContainer().Raid() : nullptr) {
        // The lower limit of zero matters once the round is over: three seconds late would
        // otherwise give a negative time.
        m_goRaid->m_lblTimeRaid->text =
            Util::TimeSpanToDigitalString(std::max(GameTimer::GetTimeSpanFrom(raid->RoundEndTime), TimeSpan()));
    }
    // Hides the name when the camera is far away, if the plate shows one at all.
    if (!m_param.isCheckLoopState || m_goLevelOnly.object().active() || isRaid) return;
    // A city's name is in another group. Without this check the next line would show m_goLevelName
    // as well.
    if (OwnerObjID().Category() == EnumCategory::City) return;
    // Hiding the name leaves m_goLevelOnly inactive, so the checks above still pass and the name
    // returns when the camera comes near.
    Show(&m_goLevelName.object(), GameCameraController::Zoom().target < CLIENT_FIELD_SETTING::NAMEPLATE_HIDE_ZOOM);
}

static const Named<GUI_HUDNamePlate> s_named;

}  // namespace game
