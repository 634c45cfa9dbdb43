/*
 * Gives the rolling notices their turns in a shared queue and moves the text of one that is due
 * across the screen. Init rebuilds the queue and opens the gadget if there is something to show.
 * From then on TakeTurns asks TakeNext for a notice at each turn and waits for Roll to finish, so
 * two texts never overlap.
 */
#include "ui/main/GUI_RollingSystemMessageGadget.h"

#include <algorithm>
#include <cmath>

#include "core/time/RealTimer.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/SystemNoticeContainer.h"
#include "ui/controls/Controls.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIScreenInfo.h"

namespace game {

using ShowStatus = SystemNoticeObj::ShowStatus;

void GUI_RollingSystemMessageGadget::Init() {
    GUIScene* const scene = GUIScene::Instance();
    if (scene) scene->CloseDisplay<GUI_RollingSystemMessageGadget>();
    s_turns.clear();
    for (const auto& notice : User::SystemNoticeContainer().GetNoticeList(NOTICE_TYPE::ROLLING)) {
        if (notice->GetShowStatus() != ShowStatus::Over) s_turns.push_back({notice->MyObjID});
    }
    if (!s_turns.empty()) Open<GUI_RollingSystemMessageGadget>();
}

void GUI_RollingSystemMessageGadget::OnOpened(const Param&) {
    ShowText(false);
    run(TakeTurns());
}
void GUI_RollingSystemMessageGadget::ShowText(bool shown) {
    Show(m_contentText, shown);
    Show(m_backGround, shown);
}

// A notice whose time hasn't come, or that was seen a moment ago, loses its turn.
Ptr<const SystemNoticeObj> GUI_RollingSystemMessageGadget::TakeNext() {
    if (s_turns.empty()) return nullptr;
    Turn turn = s_turns.front();
    s_turns.pop_front();
    const auto notice = User::SystemNoticeContainer().GetData(turn.noticeID);
    // Returns without putting the turn back, so a notice that is gone or over stays out of the
    // queue until Init fills it again.
    if (!notice || notice->GetShowStatus() == ShowStatus::Over) return nullptr;
    const std::int64_t now = Util::ConvertDateTimeToUTCSeconds(RealTimer::Now());
    // lastSeen starts at 0, which makes a notice due on its first turn. With an interval of 60 and
    // lastSeen at 1000, it is due again from 1060.
    const bool isDue = notice->GetShowStatus() == ShowStatus::Shown && now >= turn.lastSeen + notice->interval;
    if (isDue) turn.lastSeen = now;
    s_turns.push_back(turn);
    return isDue ? notice : nullptr;
}

static std::string TextOf(const SystemNoticeObj& notice) {
    return notice.isMaintenance ? notice.MaintenancePeriod() + " " + notice.message : notice.message;
}

Routine GUI_RollingSystemMessageGadget::TakeTurns() {
    constexpr double kTurn = 5;
    constexpr float kSlowest = 100;  // units in a second
    for (const double begin = frame().realTime;;) {
        // Waits for the next multiple of 5 seconds since the start: after a roll that ends at 12
        // it waits 3 seconds, after one that ends at 15 a full 5.
        co_await realSeconds(kTurn - std::fmod(frame().realTime - begin, kTurn));
        const auto notice = TakeNext();
        if (!notice) continue;
        // Skips UTF-8 continuation bytes, so that a letter of several bytes counts once. 80
        // letters run at 100 units a second, 140 letters at 140.
        const auto letters = std::ranges::count_if(notice->message, [](char byte) { return (byte & 0xC0) != 0x80; });
        co_await Roll(TextOf(*notice), std::max(kSlowest, static_cast<float>(letters)));  // a long text runs faster
    }
}
Routine GUI_RollingSystemMessageGadget::Roll(std::string text, float speed) {
    const auto screen = static_cast<float>(GUIScreenInfo::LogicalScreenSize.width);
    float& x = m_contentText->object().localPosition.x;
    m_contentText->text = std::move(text);
    x = screen / 2.5f;
    ShowText(true);
    // The text has to be set before this, as its printed width decides the end. On a screen 1000
    // wide, a text of 300 runs from 400 to -800.
    for (const float end = -screen / 2 - m_contentText->printedSize().x; x > end;) {
        co_await nextFrame();
        x -= static_cast<float>(frame().realDelta) * speed;
    }
    ShowText(false);
}

static const Named<GUI_RollingSystemMessageGadget> s_named;

}  // namespace game
