// What must hold of each window, popup, box, toast and bar, whoever opens it.
#include <filesystem>
#include <regex>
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

std::set<std::string> DisplayNames() {
    std::set<std::string> names;
    for (ClassInfo* info : NamedClass::All()) {
        auto& probe = *new SceneObject(info->name, &templates());  // never wakes there
        if (dynamic_cast<GUIDisplayBase*>(&probe.add(*info))) names.insert(info->name);
        destroyNow(probe);
    }
    return names;
}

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

// Whatever is called like a window in code, tables and templates: each of them must open for whoever follows the name.
std::set<std::string> NamedAnywhere() {
    // What is called alike, but is a slot, a model's stage, a clip, a key or an example.
    static const std::regex others(
        "GUI_(ModelView|Light_|EventNoticePopup_|BarWindow_Fade|hero_skillcut_[lr]$|Name$|"
        "SniperHeadupIcon|Main$|OPEN$|CLOSE$).*");
    static const std::regex named("//[^\n]*|\"(GUI_\\w+)\"|\\b(?:Open|Push_History|LeaveFor)<(GUI_\\w+)>");
    static const std::regex inTables("\\b(GUI_\\w+)");
    const auto root = std::filesystem::canonical("/proc/self/exe").parent_path() / "../..";
    std::set<std::string> names;
    for (const char* const folder : {"src", "assets/tables", "assets/resources"}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(root / folder)) {
            const std::string kind = file.path().extension();
            const bool isCode = kind == ".cpp" || kind == ".h";
            if (!isCode && kind != ".txt" && kind != ".json") continue;
            const std::string text = *ReadFile(file.path());
            if (text.find("GUI_") == text.npos) continue;
            const std::regex& pattern = isCode ? named : inTables;
            for (std::sregex_iterator found(text.begin(), text.end(), pattern), end; found != end; ++found) {
                const std::string name = (*found)[1].str() + (*found)[2].str();  // one of them, or none
                if (!name.empty() && !std::regex_match(name, others)) names.insert(name);
            }
        }
    }
    return names;
}

std::string Complaints() {
    std::string lines;
    for (const std::string& line : takeLog()) lines += line + '\n';
    return lines;
}

struct AllDisplays : MessageFixture {
    AllDisplays() {
        QdtText::RegistFixedTextFiles();
        EXPECT_TRUE(QdtText::LoadAllRegisted());
        User::Instance();                       // the account has a timer, whichever window asks for it first
        SoundManager::CreateInstance();         // and so does the first sound bring a listener
        MyGuild::Instance();                    // as does the guild
        GraphicSetting::RefreshStageSetting();  // and the light a routine
        step();
        DebugWindow::isTestBuild = true;
    }
    ~AllDisplays() override {
        DebugWindow::isTestBuild = false;
        QdtText::Reset();
    }
};

TEST_F(AllDisplays, OpenWithoutAParameterAndCloseWithoutATrace) {
    std::set<std::string> names = NamedAnywhere();
    EXPECT_GT(names.size(), 100u);
    names.merge(DisplayNames());
    for (const std::string& name : names) {
        SCOPED_TRACE(name);
        const Traces before;
        Ref<GUIDisplayBase> display = scene->OpenDisplay(name);
        ASSERT_TRUE(display);
        display->SetClosedLifeTime(-1);  // what it leaves behind while it is kept counts, too
        pass(1);
        display->Refresh();
        step();
        keyPressed(Key::Escape);
        pass(1);
        display->Close();
        scene->CloseAllWindowExceptMainScreenWindows();
        scene->CloseDefaultMainScreenWindows();
        pass(3);  // until the scene has buried what it opened beside itself
        EXPECT_EQ(Traces(), before);
        EXPECT_EQ(Complaints(), "");
        scene->CleanUpAllDisplays();
        takeLog();
    }
}

}  // namespace
}  // namespace game
