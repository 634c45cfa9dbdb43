/*
 * Builds the whole list of rows anew from GetHotTimes, both on the listed data events and once a
 * second, so the countdowns move on without any state kept here. Each hot time gives one title
 * row, followed by a buff row and a blank row for each of its buffs. The rows share one block
 * type, which switches its parts on and off by the kind of row it is given.
 */
#include "ui/main/GUI_BurningTimePopup.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/events/HotTimes.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_BurningTimePopup::OnBuilt() {
    using Me = GUI_BurningTimePopup;
    Draws(&Me::ShowHotTimes,
          {ID::DATA_BASE_INFO_MISSION_SCHEDULE, ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::UI_HOTTIME_TIMETASK_EVENT});
    Every(1s, &Me::ShowHotTimes);
}
void GUI_BurningTimePopup::OnRefreshed(const Param&, bool) {
    m_Sheet->SetViewPositionToItemAt(0);
}

void GUI_BurningTimePopup::ShowHotTimes() {
    m_lblTitle->text = Util::Text("UI_MAINPAGE_EVENT");
    using enum ItemData::Kind;
    std::vector<ItemData> rows;
    // The place is the row's index at the moment it is added, so it is unique within one list. A
    // single hot time with two buffs gets places 0 to 4: title, buff, blank, buff, blank.
    const auto add = [&](ItemData row) {
        row.place = static_cast<int>(rows.size());
        rows.push_back(std::move(row));
    };
    for (const HotTime& hotTime : GetHotTimes()) {
        // A hot time that gives no time left is shown as a zero span.
        const TimeSpan left = hotTime.Left().value_or(TimeSpan());
        add({.kind = Title, .text = hotTime.Title(), .value = Util::TimeSpanToDigitalString(left)});
        for (const HotTimeBuff& buff : hotTime.Buffs()) {
            add({.kind = Buff, .text = buff.name, .value = buff.value, .spriteKey = buff.spriteKey});
            add({.kind = Blank});
        }
    }
    m_Sheet->ShowItems<Block>(std::move(rows), &ItemData::place);
}

void GUI_BurningTimePopup::Block::OnUpdatedBlock(const ItemData& item) {
    using enum ItemData::Kind;
    // A blank row fails both tests, so both parts are hidden and the row only leaves a gap.
    Show(TitleBlock, item.kind == Title);
    Show(sheetblock_Buff, item.kind == Buff);
    (item.kind == Title ? m_lblHotTimeContext : m_lblBuffContext)->text = item.text;
    (item.kind == Title ? m_lblRemainedTime : m_lblBuffValue)->text = item.value;
    Show(m_sprBuffIcon, !item.spriteKey.empty());
    if (!item.spriteKey.empty()) Util::SpriteTo(m_sprBuffIcon, item.spriteKey);
}

static const Named<GUI_BurningTimePopup> s_named;

}  // namespace game
