/*
 * Draws a strip of sectors with one district chosen, fills in that district's texts and rewards,
 * and starts the attack on it. ShowAll and OnClickAttack both work from m_param.district, and
 * ShowAll rebuilds the whole strip from the tables at each redraw. A click on attack leads either
 * to the departure or to a message about what is lacking, and the popup closes after both.
 */
#include "ui/field/GUI_SectorOpen.h"

#include <algorithm>

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/DistrictContainer.h"
#include "model/player/Requirements.h"
#include "requests/FunnelLog.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/tooltips/ToolTip.h"
#include "ui/troops/OpenDeparture.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/TerritoryFocus.h"

namespace game {

void GUI_SectorOpen::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_SectorOpen::ShowAll);
    BindControlEvent(m_btn_Attack, &GUI_SectorOpen::OnClickAttack);
    m_closeButtons = {m_btn_Close};
}
void GUI_SectorOpen::OnOpened(const Param&) {
    // Kind 0 is no sector, and ShowAll skips such rows too.
    if (m_param.district == 0) Close();
}
void GUI_SectorOpen::OnClosed(bool) {
    Util::CloseToolTip();
}

void GUI_SectorOpen::ShowAll() {
    for (const Sector& sector : m_ListSectorData) {  // there may be more sectors here than districts
        Show(sector.go_Lock, true);
        for (SceneObject* const mark : {sector.go_Open.get(), sector.go_Select.get()}) Show(mark, false);
        sector.lbl_OpenTitle->text = sector.lbl_LockTitle->text = "";
    }
    // Kinds count from 1 and the strip from 0, so district 3 is drawn in m_ListSectorData[2]. The
    // break relies on rows in ascending order of kind: a smaller kind after one above kSectors
    // would stay locked and untitled.
    for (const auto& row : COMMON_DISTRICT_INFO::Instance().GetDISTRICT()) {
        if (row.KIND == 0) continue;
        if (row.KIND > kSectors) break;
        const Sector& sector = m_ListSectorData[static_cast<std::size_t>(row.KIND - 1)];
        const bool isOpen = User::DistrictContainer().IsComplete(static_cast<std::uint64_t>(row.KIND));
        const std::string name = "SECTOR " + std::to_string(row.KIND);
        Show(sector.go_Open, isOpen);
        Show(sector.go_Lock, !isOpen);
        Show(sector.go_Select, row.KIND == m_param.district);
        sector.lbl_OpenTitle->text = sector.lbl_LockTitle->text = name;
        if (row.KIND != m_param.district) continue;
        Util::TextureTo(m_texture_BG, row.MainTextureKey);
        m_lbl_Title->text = Util::Text(row.TitleNameTextKey);
        m_lbl_Dec->text = Util::Text(row.DecTextKey);
        m_lbl_SelectName->text = name;
    }
    std::vector<Reward> rewards;
    if (const auto* const battle = COMMON_DISTRICT_INFO::Instance().GetDISTRICTBATTLE(m_param.district)) {
        // The rewards come ahead of the hero experience in one sheet. A district without a battle
        // leaves the sheet empty.
        for (const auto* const list : {&battle->Reward, &battle->HeroEXP}) {
            for (const ObjID& id : *list) {
                if (id.Category() != EnumCategory::District) rewards.push_back({id});
            }
        }
    }
    m_Sheet_Reward->SetItems<RewardBlock>(std::move(rewards));

    m_Animator->object().setActive(false);
    m_Animator->object().setActive(true);
    // The number follows a fixed zero without padding: district 3 plays gui_sectoropen_03,
    // district 12 gui_sectoropen_012.
    m_Animator->play("gui_sectoropen_0" + std::to_string(m_param.district));
}
void GUI_SectorOpen::RewardBlock::OnUpdatedBlock(const Reward& reward) {
    const EnumCategory category = reward.id.Category();
    const bool isUnit =
        category == EnumCategory::Soldier || category == EnumCategory::Vehicle || category == EnumCategory::Aircraft;
    // The block holds both kinds of slot, and one must be emptied when the other is used. A unit's
    // count is taken from Value1 of its id.
    m_ItemSloit->Show(isUnit ? ObjID() : reward.id);
    if (isUnit) {
        m_UnitSlot->Show(reward.id, {.count = reward.id.Value1()});
    } else {
        m_UnitSlot->Hide();
    }
}

// Names what the player lacks, if it is an earlier district or a mission. The popup is closed by then, so the answer's
// handler must not refer to it.
static void TellWhatIsLacking(const ObjID& lacking) {
    if (lacking.Category() == EnumCategory::Mission) {
        // The toast names the mission's group, so the groups are searched for one that contains
        // the mission's kind. If none does, the district check below ends the function without a
        // message.
        for (const auto& group : COMMON_MISSION_GROUP_INFO::Instance().GetTABLE()) {
            if (std::ranges::none_of(group.Missions, [&](const ObjID& id) { return id.KIND() == lacking.KIND(); })) {
                continue;
            }
            return void(ToastMessage::Show(Util::TextFormat("COMMON_NOTICE_NEED_MISSION_TO_SECTOR", group.KIND)));
        }
    }
    if (lacking.Category() != EnumCategory::District) return;
    const std::uint64_t open = User::DistrictContainer().GetCanUnlockDistrict();
    // A district that can be unlocked now goes before the lacking one: if 5 is lacking while 3 can
    // be unlocked, both the message and the link name 3.
    const std::uint64_t next = open != 0 ? open : lacking.KIND();
    MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), Util::TextFormat("BASE_UI_DISTRICT_DETAIL_DESC_06", next),
                     [next](const MessageBox::Feedback& answer) {
                         if (answer.Yes()) Util::MoveToTerritoryDistrictPosition(static_cast<int>(next), true);
                     },
                     {Util::TextFormat("COMMON_UI_BUTTON_SECTOR_LINK", next), Util::Text("UI_COMMON_CONFIRM_CANCEL")});
}
void GUI_SectorOpen::OnClickAttack() {
    const auto& districts = COMMON_DISTRICT_INFO::Instance();
    const auto* const row = districts.GetDISTRICT(m_param.district);
    // Without a row or a battle the click does nothing, and the popup stays open.
    if (!row || !districts.GetDISTRICTBATTLE(m_param.district)) return;
    ObjID lacking;  // the last requirement that isn't met
    const bool canAttack = Util::VerifyRequirements(row->Requirement, {}, [&](const ObjID& requirement, bool isMet) {
        if (!isMet) lacking = requirement;
    });
    if (canAttack) {
        OpenDeparture(DistrictDeparture{.kind = m_param.district});
        Util::SendFunnelLog(ObjID(EnumCategory::District, m_param.district, 4));
        GameCameraController::ReservedTarget = {.id = ObjID(EnumCategory::District, m_param.district)};
    } else {
        TellWhatIsLacking(lacking);
    }
    Close();
}

static const Named<GUI_SectorOpen> s_named;

}  // namespace game
