// Tests what must hold for every window, popup, box, toast and bar.
#include <filesystem>
#include <set>

#include "MessageFixture.h"
#include "core/system/File.h"
#include "data/shown/QdtText.h"
#include "model/User.h"
#include "model/guild/MyGuild.h"
#include "ui/debug/DebugWindow.h"
#include "world/graphics/GraphicSetting.h"
#include "world/sound/SoundManager.h"

namespace game {
namespace {

// Finds the displays by trial: each registered class is added to a throwaway object, and its name
// is kept if the cast to GUIDisplayBase succeeds. The probe is destroyed before the next class, so
// none stays among the templates.
std::set<std::string> DisplayNames() {
    std::set<std::string> names;
    for (ClassInfo* info : NamedClass::All()) {
        auto& probe = *new SceneObject(info->name, &templates());  // objects among the templates never wake
        if (dynamic_cast<GUIDisplayBase*>(&probe.add(*info))) names.insert(info->name);
        destroyNow(probe);
    }
    return names;
}

// The member initializers read the counters, so constructing a Traces takes a snapshot of that
// moment. Two snapshots are equal only if every count is, and the operator below prints them when
// a check fails.
struct Traces {
    Running running = engine::running();
    std::size_t listeners = GameEventHandler::Instance().Dispatcher().ListenerCount() +
                            GameEventHandler::Instance().Updater().ListenerCount();
    std::size_t timers = TimerBase::Updater::Instance().Count();
    bool operator==(const Traces&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Traces& traces) {
    return out << traces.running.routines << " routines, " << traces.running.timers + traces.timers << " timers, "
               << traces.running.tweens << " tweens, " << traces.listeners << " listeners";
}

// Collects all names of windows in code, tables and templates. Each of them must open.
void AddNames(const std::string& text, bool isCode, std::set<std::string>& names) {
    for (std::size_t at = text.find("GUI_"), end = 0; at != text.npos; at = text.find("GUI_", end)) {
        end = at + 4;
        while (end < text.size() && (std::isalnum(text[end]) || text[end] == '_')) ++end;
        // Cuts out what stands before the name on its line. With a line break at 3 and the name at
        // 10 this is substr(4, 6). Without a line break rfind gives npos, and npos + 1 wraps to 0,
        // so the cut starts with the text.
        const std::string line = text.substr(text.rfind('\n', at) + 1, at - text.rfind('\n', at) - 1);
        // In code a name counts only if it is the end of a string literal and starts right after a
        // quote, or if it is the type given to Open or Push_History, and no // stands before it.
        // In tables and templates each occurrence counts.
        const bool isText = line.ends_with('"') && text.substr(end, 1) == "\"";
        const bool isOpened = line.ends_with("Open<") || line.ends_with("Push_History<");
        if (!isCode || ((isText || isOpened) && line.find("//") == line.npos)) names.insert(text.substr(at, end - at));
    }
}
std::set<std::string> NamedAnywhere(const std::set<std::string>& displays) {
    // The path comes from the running program, not from the working directory, so the program must
    // lie two folders below the one that holds src and assets.
    const auto root = std::filesystem::canonical("/proc/self/exe").parent_path() / "../..";
    std::set<std::string> names;
    for (const char* const folder : {"src", "assets/tables", "assets/resources"}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(root / folder)) {
            const std::string kind = file.path().extension();
            const bool isCode = kind == ".cpp" || kind == ".h";
            if (isCode || kind == ".txt" || kind == ".json") AddNames(*ReadFile(file.path()), isCode, names);
        }
    }
    // Drops the listed names and those of registered classes that are no displays. A name without
    // any class stays in, so a misspelt window fails the test when it doesn't open.
    std::erase_if(names, [&](const std::string& name) {  // names of slots, clips, keys and the like
        static const std::set<std::string> others{
            "GUI_BarWindow_FadeIn", "GUI_BarWindow_FadeOut", "GUI_EventNoticePopup_", "GUI_Main", "GUI_Name",
            "GUI_SniperHeadupIcon", "GUI_hero_skillcut_l",   "GUI_hero_skillcut_r",
        };
        return others.contains(name) || name.starts_with("GUI_ModelView") || name.starts_with("GUI_Light_") ||
               (findClass(name) && !displays.contains(name));
    });
    return names;
}

// Joins the log into one string, so that a failed comparison with "" prints the lines themselves.
std::string Complaints() {
    std::string lines;
    for (const std::string& line : takeLog()) lines += line + '\n';
    return lines;
}

struct AllDisplays : MessageFixture {
    AllDisplays() {
        QdtText::RegistFixedTextFiles();
        EXPECT_TRUE(QdtText::LoadAllRegisted());
        // Created first, or the first window to use them would seem to leave timers, listeners and routines behind.
        User::Instance();
        SoundManager::CreateInstance();
        MyGuild::Instance();
        GraphicSetting::RefreshStageSetting();
        step();
        DebugWindow::isTestBuild = true;
    }
    // Both are static and would otherwise reach into the tests that run afterwards.
    ~AllDisplays() override {
        DebugWindow::isTestBuild = false;
        QdtText::Reset();
    }
};

TEST_F(AllDisplays, OpenWithoutAParameterAndCloseWithoutATrace) {
    std::set<std::string> names = DisplayNames();
    names.merge(NamedAnywhere(names));
    for (const std::string& name : names) {
        SCOPED_TRACE(name);
        const Traces before;
        Ref<GUIDisplayBase> display = scene->OpenDisplay(name);
        EXPECT_TRUE(display);
        if (!display) continue;
        display->SetClosedLifeTime(-1);  // keeps the closed window, so that what it still holds is counted
        pass(1);
        display->Redraw();
        step();
        keyPressed(Key::Escape);
        pass(1);
        display->Close();
        scene->CloseAllWindowExceptMainScreenWindows();
        scene->CloseDefaultMainScreenWindows();
        pass(3);  // until the scene has destroyed what the window opened besides itself
        // The closed window still exists here, so a listener, timer, tween or routine that it
        // failed to give up makes this snapshot differ from the one taken before it opened.
        EXPECT_EQ(Traces(), before);
        EXPECT_EQ(Complaints(), "");
        scene->CleanUpAllDisplays();
        // Discards what the clean-up has logged, so that it isn't held against the next name.
        takeLog();
    }
}

}  // namespace
}  // namespace game
