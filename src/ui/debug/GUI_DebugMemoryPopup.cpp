#include "ui/debug/GUI_DebugMemoryPopup.h"

#include <fstream>

#include "core/QDebug.h"
#include "core/text/Text.h"
#include "data/assets/ResourcesEx.h"
#include "engine/Named.h"

namespace game {

void GUI_DebugMemoryPopup::OnBuilt() {
    using Me = GUI_DebugMemoryPopup;
    BindControlEvent(btnGetMemInfo, &Me::ShowMemory);
    BindControlEvent(btnCollect, [] { ResourcesEx::Optimize(); });
    BindControlEvent(btnClose, &Me::Close, false);
}
void GUI_DebugMemoryPopup::ShowMemory() {
    static constexpr std::string_view kShown[] = {"memtotal", "memfree",    "memavailable", "active",  "inactive",
                                                  "cached",   "swapcached", "swaptotal",    "swapfree"};
    std::ifstream file("/proc/meminfo");  // "MemTotal:  16384 kB"
    std::string text, name, unit;
    for (long amount = 0; file >> name >> amount && std::getline(file, unit);) {
        name = ToLower(name.substr(0, name.find(':')));
        if (std::ranges::find(kShown, name) != std::end(kShown)) text += *Format("{0}: {1} kb\n", name, amount);
    }
    if (text.empty()) QDebug::LogError("Could not get Memory Info");
    lblInfo->text = text;
}

static const Named<GUI_DebugMemoryPopup> s_named;

}  // namespace game
