/*
 * Opens the popup for a guild building and offers at most one action on it. kActions joins each
 * button with its check and its execution, and ActionNow picks the entry that fits the state of
 * the popup and the building. ShowAll shows that button alone and enables it by the check.
 * OnClickAction repeats the check before it runs the action, then lets the action close the popup.
 */
#include "ui/guild/GUI_GuildCommonPopup.h"

#include "core/content/GuildBuildingKind.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectUIData.h"
#include "model/guild/GuildBuildingRules.h"
#include "model/guild/GuildManager.h"
#include "requests/Guild.h"
#include "ui/guild/GuildBuildingLines.h"
#include "ui/system/GUIScene.h"

namespace game {
using GuildManager::FailedReason;
void OpenGuildBuilding(const ObjID& building, GUI_GuildCommonPopup::UIState state) {
    // Captures by value, because the details may arrive after the caller's reference has ended.
    // Without an object no popup opens.
    const auto open = [=](const FieldObjectContainer::Object& object) {
        if (object) Open<GUI_GuildCommonPopup>({building, state});
    };
    Field::FieldObjectContainer().CallFieldObjectDetail(building, open);
}

// check gives NONE when the action is allowed. run gets onExec to call once the action has gone
// ahead, which closes the popup.
struct GUI_GuildCommonPopup::Action {
    Bound<UIButtonEx> GUI_GuildCommonPopup::*button;
    FailedReason (*check)(const FODGuildBuilding& building);
    void (*run)(const ObjID& building, std::function<void()> onExec);
};
// The order matters: ActionNow picks entries by index, and OnBuilt numbers the buttons by their
// position here.
const GUI_GuildCommonPopup::Action GUI_GuildCommonPopup::kActions[] = {
    {&GUI_GuildCommonPopup::btn_Upgrade,
     [](const FODGuildBuilding& building) {
         // The rule is asked about the level to reach: a building at level 4 is checked for level
         // 5.
         return GuildManager::CanUpgradeBuilding(building.MyObjID, building.Level + 1);
     },
     [](const ObjID& building, std::function<void()> onExec) {
         // If the request could not be sent, onExec is not called and the popup stays open.
         if (SendHandle::SendGS_GUILD_BUILDING_UPGRADE_REQ(building)) onExec();
     }},
    {&GUI_GuildCommonPopup::btn_UpgradeCancel,
     [](const FODGuildBuilding& building) { return GuildManager::CanBuildBuildingCancel(building.MyObjID); },
     GuildManager::ExecUpgradeCancel},
    {&GUI_GuildCommonPopup::btn_Collection,
     [](const FODGuildBuilding& building) { return GuildManager::CanRemoveBuilding(building.MyObjID); },
     GuildManager::ExecBuildingRemove},
};
const GUI_GuildCommonPopup::Action* GUI_GuildCommonPopup::ActionNow(const FODGuildBuilding& building) const {
    // The test for 0 comes first, because a player without a guild would otherwise match a
    // building whose GuildID is 0.
    if (User::GuildDBID() == 0 || building.GuildID != User::GuildDBID()) return nullptr;
    if (m_param.eUIState == UIState::UPGRADE) return &kActions[0];
    // Outside the UPGRADE state, a building under upgrade offers the cancelling, and any other one
    // the removal.
    return building.Status == EnumGuildBuildingStatus::Upgrading ? &kActions[1] : &kActions[2];
}

void GUI_GuildCommonPopup::OnBuilt() {
    using Me = GUI_GuildCommonPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_GUILD_BUILDING});
    RefreshOn({ID::DATA_BASE_INFO_FIELD_OBJECT_FIRST}, &Me::AskForDetail);
    int number = 0;
    for (const Action& action : kActions) {
        const auto& button = this->*action.button;
        button->allowOnClickEventWhenDisabled = true;  // a click then says why
        BindControlEvent(button, &Me::OnClickAction, number++);
    }
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildCommonPopup::AskForDetail() {  // objects on the map come without their details
    const auto draw = [this](const FieldObjectContainer::Object&) { DrawSoon(); };
    Field::FieldObjectContainer().CallFieldObjectDetail(m_param.OID, {*this, draw});
}
void GUI_GuildCommonPopup::ShowAll() {
    const auto building = Field::FieldObjectContainer().GetData<FODGuildBuilding>(m_param.OID);
    // The building may have left the map while the popup was open; then there is nothing more to
    // show.
    if (!building) return Close();
    const auto kind = static_cast<EnumGuildBuildingKind>(m_param.OID.KIND());
    const bool upgrades = m_param.eUIState == UIState::UPGRADE;
    const int next = building->Level + 1;
    lbl_Title->text = Util::Text(upgrades ? "GUILD_UI_BUTTON_UPGRADE_OK" : "GUILD_UI_STRING_24");
    Show(go_Upgrade, upgrades);
    lbl_NextLevelTitle->text = Util::Text("GUILD_UI_POPUP_LEVELUP_NEXTLEVEL");
    Util::SetLevelUI(lbl_NextLevel, spr_NextLevel, next);
    // The notice concerns only kinds that have a region, and goes away once the area's function is
    // open.
    Show(go_AreaFunctionClosed, Util::HasRegion(kind) && !building->AreaFunctionOpen);
    const auto look = Util::MakeFieldObjectUIData_FieldObject(m_param.OID, Util::FieldObjectInfoForUI::UIType::UI_00);
    Util::SpriteTo(spr_Building, look.BigKey);
    lbl_Name->text =
        Util::MakeNameTagText("", look.GuildNick, look.Name, TagLook{EnumNameTagType::Field, look.TagTarget});
    lines.Show(upgrades ? GuildBuildingChanges(kind, next) : GuildBuildingLines(m_param.OID));

    const Action* const now = ActionNow(*building);
    // Compares addresses within kActions, so a null now hides all three buttons.
    for (const Action& action : kActions) Show(this->*action.button, &action == now);
    if (now) SetUsable(this->*now->button, now->check(*building) == FailedReason::NONE);
}
void GUI_GuildCommonPopup::OnClickAction(int number) {
    const Action& action = kActions[number];
    // Looked up and checked afresh, since the building may have changed since the last drawing.
    // This also gives a disabled button its message.
    const auto building = Field::FieldObjectContainer().GetData<FODGuildBuilding>(m_param.OID);
    const auto reason = building ? action.check(*building) : FailedReason::NONE;
    if (reason != FailedReason::NONE) return GuildManager::ShowFailedMessage(reason);
    // The closing is handed over as a callback because run decides whether and when it happens.
    const Callable<void()> close(this, &GUI_GuildCommonPopup::CloseSoon);
    action.run(m_param.OID, [close] { close(); });
}

static const Named<GUI_GuildCommonPopup> s_named;

}  // namespace game
