/*
 * Lets the player choose how long a rally waits and whether it starts by itself. OnOpened restores
 * the last choice from LocalData, clicks only move m_selected, and OnClickOK stores the result and
 * passes it to the callback. Closing in another way therefore leaves the stored choice alone.
 */
#include "ui/troops/GUI_RallyWaitTimePopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

// An entry's position is also its button's index and the value of m_selected, so the order here
// decides what each button means.
static constexpr EnumRallyWaitTimeType kOffered[] = {EnumRallyWaitTimeType::Time_1, EnumRallyWaitTimeType::Time_2,
                                                     EnumRallyWaitTimeType::Time_3, EnumRallyWaitTimeType::Time_4};

void GUI_RallyWaitTimePopup::OnBuilt() {
    using Me = GUI_RallyWaitTimePopup;
    NeedParam(m_param);
    Draws(&Me::ShowTimes);
    for (int i = 0; i < kTimes; ++i) {
        BindControlEvent(m_listButtons[static_cast<std::size_t>(i)].button, &Me::OnClickTime, i);
    }
    BindControlToOnPlaySfx(toggleRallyAutoStart, kClickSound);
    BindControlEvent(btnHelp, &Me::OnClickHelp);
    BindControlEvent(btnOK, &Me::OnClickOK);
}
void GUI_RallyWaitTimePopup::OnOpened(const Param&) {
    const auto last = static_cast<EnumRallyWaitTimeType>(LocalData::SelectedRallyTimeType.Value());
    const auto* const offered = std::ranges::find(kOffered, last);
    // A stored Time_3 gives index 2. A stored value that isn't offered falls back to index 1,
    // Time_2, and the next line writes the valid choice back.
    m_selected = offered == std::end(kOffered) ? 1 : static_cast<int>(offered - kOffered);
    LocalData::SelectedRallyTimeType = static_cast<int>(kOffered[m_selected]);
    toggleRallyAutoStart->value = LocalData::SelectedRallyAutoStart != 0;
}

void GUI_RallyWaitTimePopup::ShowTimes() {
    for (int i = 0; i < kTimes; ++i) {
        const Time& time = m_listButtons[static_cast<std::size_t>(i)];
        time.label->text = Util::GetRallyWaitTimeText(kOffered[i]);
        Show(time.select, i == m_selected);
    }
}
void GUI_RallyWaitTimePopup::OnClickTime(int time) {
    m_selected = time;
    ShowTimes();
}
void GUI_RallyWaitTimePopup::OnClickHelp() {
    const Vec3 place = btnHelp->object().position();
    Util::OpenToolTip("", Util::Text("COMMON_UI_CHOOSE_RALLY_TIME_TITLE_2"),
                      {.position = {place.x, place.y},
                       .direction = Util::TIP_DIRECTION::LEFT_ONLY_CONTENT,
                       .isCloseImmediately = true,
                       .openTime = 5});
}
void GUI_RallyWaitTimePopup::OnClickOK() {
    const EnumRallyWaitTimeType wait = kOffered[m_selected];
    const bool startsItself = toggleRallyAutoStart->value;
    LocalData::SelectedRallyTimeType = static_cast<int>(wait);
    LocalData::SelectedRallyAutoStart = startsItself;
    // The callback and both values are copied out before Close(), so the call afterwards needs
    // none of the popup's members.
    const auto chosen = m_param.chosen;
    Close();
    if (chosen) chosen(wait, startsItself);
}

static const Named<GUI_RallyWaitTimePopup> s_named;

}  // namespace game
