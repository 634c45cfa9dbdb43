/*
 * Twice a second the newest log lines are fetched and compared with those of the last fetch, and
 * the sheet is rebuilt only if they differ. Input stays blocked under one key from opening to
 * closing.
 */
#include "ui/debug/GUI_DebugConsole.h"

#include "core/InputBlock.h"
#include "engine/LatestLog.h"
#include "engine/Named.h"

namespace game {

static constexpr std::string_view kBlock = "DebugPanel";

void GUI_DebugConsole::OnBuilt() {
    using Me = GUI_DebugConsole;
    BindControlEvent(btnClose, &Me::Close, false);
    Every(500ms, &Me::ShowLog);
}
void GUI_DebugConsole::OnOpened(const Param&) {
    // Forgetting the old lines makes the first fetch after opening fill the sheet, even if the log
    // has not changed.
    m_lines.clear();
    Util::BlockInput(kBlock, true);
}
void GUI_DebugConsole::OnClosed(bool) {
    Util::BlockInput(kBlock, false, true);
}

void GUI_DebugConsole::ShowLog() {
    constexpr std::size_t kLines = 500;
    auto lines = engine::latestLog(kLines);
    if (lines == m_lines) return;  // keeps the scroll position while there is nothing new
    m_lines = std::move(lines);
    std::vector<ItemData> rows;
    for (const std::string& line : m_lines) rows.push_back({line});
    sheetLog->SetItems<Block>(std::move(rows));
    sheetLog->SetViewPosition(0, 1);
}

static const Named<GUI_DebugConsole> s_named;

}  // namespace game
