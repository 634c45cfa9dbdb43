/*
 * Shows what is still needed to unlock something, with a button on each unmet row that leads
 * there. ShowAll lets the category choose which method fills m_requirements, copies that list into
 * the prepared rows, fits the background to them and starts the time after which the tooltip
 * closes. OnClickGoto reads the same list by row number, so rows and list must stay in the same
 * order. A touch outside or a click on the background closes the tooltip early.
 */
#include "ui/tooltips/GUI_LockToolTip.h"

#include "core/QDebug.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_REQUIREMENT_CONDITIONS_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/Requirements.h"
#include "ui/controls/RequirementNavigation.h"
#include "ui/system/GUIScene.h"

namespace game {

using Conditions = CLIENT_REQUIREMENT_CONDITIONS_INFO;

void GUI_LockToolTip::OnBuilt() {
    using Me = GUI_LockToolTip;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    btnBG->tweenTarget = nullptr;  // keeps its colour while it is pressed
    BindControlEvent(btnBG, &Me::OnClickBG);
    // Each button passes its row number, which OnClickGoto uses as the index into m_requirements.
    for (int row = 0; row < static_cast<int>(list_contents.size()); ++row) {
        BindControlEvent(list_contents[row].btnGoto, &Me::OnClickGoto, row);
    }
}

void GUI_LockToolTip::ShowAll() {
    object().setPosition({m_param.position.x, m_param.position.y, 0});
    if (m_param.eUICategory == UICategory::REQUIREMENT) ListRequirements();
    if (m_param.eUICategory == UICategory::CUSTOM_TROOP) ListTroopSlot();
    for (std::size_t row = 0; row < list_contents.size(); ++row) {
        // The layout has a fixed number of rows, and those without a requirement are hidden.
        const bool shown = row < m_requirements.size();
        list_contents.objectAt(row).setActive(shown);
        if (!shown) continue;
        const auto& [id, verified, text, goTo] = m_requirements[row];
        list_contents[row].lbl_text->text = text;
        list_contents[row].sprComplete->object().setActive(verified);
        list_contents[row].sprNotComplete->object().setActive(!verified);
        list_contents[row].btnGoto->object().setActive(!verified);
    }
    // Has to follow the loop above, since it measures the labels with their new texts.
    FitBackground();
    // The lower limit keeps a configured time of 0 from closing the tooltip at once.
    CloseAfter(std::max(m_displayTime, 1));
}

void GUI_LockToolTip::ListRequirements() {
    const auto* const row = Util::GetClientRequirementConditionsQDT(m_param.buffContentID);
    if (!row) return QDebug::LogError("qdt is null. m_UICategory: {0}", m_param.eUICategory);
    lbl_title->text = Util::Text("COMMON_OPEN_STATION_SLOT_TITLE");
    m_displayTime = Conditions::TOOLTIP_DISPLAY_TIME_CAPACITYSTRUCTURE_OUTPOST;
    m_requirements.clear();
    for (const ObjID& id : row->Requirements) {
        // Verified anew on each draw, so the marks show the player's present state.
        RequirementData& data =
            m_requirements.emplace_back(RequirementData{.id = id, .Verify = Util::VerifyRequirement(id)});
        // Only labs get a text here; a requirement of another category keeps its row with the text
        // left empty.
        if (id.Category() != EnumCategory::Lab) continue;
        const auto* const lab = COMMON_LAB_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(id.KIND()));
        if (lab) data.Text = Util::TextFormat("COMMON_OPEN_STATION_SLOT_CONDITION_1", Util::Text(lab->Name));
    }
}

void GUI_LockToolTip::ListTroopSlot() {
    lbl_title->text = Util::TextFormat("COMMON_OPEN_TROOP_SLOT_TITLE", 0, 1);
    m_displayTime = Conditions::TOOLTIP_DISPLAY_TIME_TROOP_SLOT;
    m_requirements.clear();
    const int heroes = User::HeroContainer().Count();
    const auto* const next = COMMON_HERO_INFO::Instance().GetNextTroopSlotData(heroes);
    // No further slot to unlock leaves the list empty, so only the title is shown.
    if (!next) return;
    // The next slot is by definition not reached yet, hence the fixed false. With 7 heroes and a
    // slot at 10 the text receives 10, 7 and 10. The last value sends OnClickGoto to the hero
    // window instead of to a requirement.
    m_requirements.push_back(
        {ObjID(EnumCategory::Hero, 0), false,
         Util::TextFormat("COMMON_OPEN_TROOP_SLOT_CONDITION_1", next->HeroCounts, heroes, next->HeroCounts),
         GotoType::GOTO_HERO_BAR});
}

void GUI_LockToolTip::FitBackground() {
    int widest = 0;
    for (std::size_t row = 0; row < std::min(list_contents.size(), m_requirements.size()); ++row) {
        const ToolTipContent& content = list_contents[row];
        // The button's space is counted even in rows that hide it, so the width doesn't depend on
        // which requirements are met.
        widest = std::max(widest, content.sprComplete->width + content.lbl_text->width + content.widgetGoto->width);
    }
    const int rows = static_cast<int>(m_requirements.size()), title = lbl_title->width;
    // The wider of title and rows sets the width, together with its own margins. A title of 200
    // over rows of 300 gives 300 plus TextArea and the right offset; a title of 300 over rows of
    // 200 takes the two title margins instead of TextArea.
    const int beside = title < widest ? TextArea->width : TitleArea->width + RightTitleOffsetArea->width;
    sprGoto->width = std::max(title, widest) + beside + RightOffsetArea->width;
    sprGoto->height = TitleArea->height + BottomOffsetArea->height + TextArea->height * rows;
}

// Touches on the tooltip itself are left to its buttons. A touch that hits nothing has a null
// target and counts as outside.
bool GUI_LockToolTip::OnTouched(SceneObject* target, bool) {
    if (target && target->isUnder(object())) return false;
    Close();
    return true;
}
void GUI_LockToolTip::OnClickBG() {
    Close();
}
void GUI_LockToolTip::OnClickGoto(int row) {
    if (row >= static_cast<int>(m_requirements.size()) || m_requirements[row].id.IsEmpty()) return;
    // A copy, so that it stays valid if the list is refilled while the other window opens.
    const RequirementData wanted = m_requirements[row];
    wanted.eGoToType == GotoType::GOTO_HERO_BAR ? void(GuiScene()->OpenDisplay("GUI_BarMainWindow"))
                                                : Util::GotoForRequirement(wanted.id);
    // This popup would otherwise stay open over the place that the player was sent to.
    if (GuiScene()->IsDisplayOpened("GUI_PresentConditionPopup")) GuiScene()->CloseDisplay("GUI_PresentConditionPopup");
    Close();
}

static const Named<GUI_LockToolTip> s_named;

}  // namespace game
