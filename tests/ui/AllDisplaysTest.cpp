// What must hold of each window, popup, box, toast and bar, whoever opens it.
#include "MessageFixture.h"
#include "data/shown/QdtText.h"
#include "model/User.h"
#include "model/guild/MyGuild.h"
#include "ui/debug/DebugWindow.h"
#include "world/graphics/GraphicSetting.h"
#include "world/sound/SoundManager.h"

namespace game {
namespace {

std::vector<std::string> DisplayNames() {
    std::vector<std::string> names;
    for (ClassInfo* info : NamedClass::All()) {
        auto& probe = *new SceneObject(info->name, &templates());  // never wakes there
        if (dynamic_cast<GUIDisplayBase*>(&probe.add(*info))) names.push_back(info->name);
        destroyNow(probe);
    }
    std::ranges::sort(names);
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

std::string Complaints() {
    std::string lines;
    for (const std::string& line : takeLog()) {
        const auto name = line.find("GUI_");
        const std::string window = name == line.npos ? "" : line.substr(name, line.find_first_of("> \n", name) - name);
        const bool pending = line.find("not built yet: ") != line.npos || (!window.empty() && !findClass(window));
        if (!pending) lines += line + '\n';
    }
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
    for (const std::string& name : DisplayNames()) {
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
