// Gives a test a folder to patch, and a patch server that fails as the test orders.
#pragma once
#include <filesystem>
#include <map>
#include <optional>
#include <set>
#include <thread>

#include "core/Enums.h"
#include "core/system/File.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Device.h"
#include "engine/HttpServer.h"
#include "peer/web/PatchSite.h"
#include "platform/patch/Launcher.h"
#include "platform/patch/LauncherHandlerCustom.h"
#include "ui/MessageFixture.h"

namespace game {

// A test calls Run(), or Start() and End() if something has to happen in between. The folder is
// emptied before and after a test but not between its runs, so each run continues from the one
// before unless the test clears the folder itself.
struct PatchFixture : MessageFixture {
    // The test's name and the process id keep programs that run side by side apart. The final
    // slash matters, as file names are simply appended.
    const std::string folder = testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->name() +
                               std::to_string(::getpid()) + "/";
    // Covers an empty file, a name outside ASCII and a file that is larger than the limit set by
    // the test of a full disk.
    const Files data = {{"qdt/common/a.qdt", "first"},
                        {"map/main/b.bytes", std::string(300'000, 'b')},
                        {"c.txt", ""},
                        {"qdt/지도.txt", "map"}};
    // Must stay above server, whose handler reads it: members are destroyed in reverse order, so
    // the server goes first.
    peer::PatchSite site{data, 1};
    // The site knows its files without the prefix. "/patch/" has seven characters, so substr(7)
    // turns /patch/info/1.txt into info/1.txt.
    peer::WebServer server{
        {{"/patch/", [this](auto& asked, auto& faults) { return site.Answer(asked.target.substr(7), faults); }}},
        0,
        peer::PatchSite::kFaults};
    std::string address = server.Url("/patch");
    NBuildSettings& settings = NBuildSettings::Instance();

    PatchFixture() {
        std::filesystem::remove_all(folder);
        // The settings and the device are shared by the whole program, so every test sets its own
        // start values instead of inheriting a full disk, for example.
        settings.maxPatchVersion = -1;
        settings.useBinaryQDT = true;
        device().reachability = Reachability::Local;
        device().freeDiskMB = 1000;
    }
    ~PatchFixture() override { std::filesystem::remove_all(folder); }

    struct Outcome {
        ERRORLEVEL level;
        std::string text;
        bool operator==(const Outcome&) const = default;
        // GoogleTest prints a value through this operator, so a failed comparison shows the name
        // of the level and the text.
        friend std::ostream& operator<<(std::ostream& out, const Outcome& outcome) {
            return out << EnumName(outcome.level) << " \"" << outcome.text << '"';
        }
    };
    static inline const Outcome kSuccess{ERRORLEVEL::SUCCESS, ""};

    // Empty as long as the run goes on.
    std::optional<Outcome> outcome;
    double percent = 0;  // the last progress that was shown
    int retries = 0;
    void Start() {
        // Cleared before anything starts, as End() takes any value for the end of the current run.
        outcome.reset();
        auto& handler = QPatch::LauncherHandler::CreateInstance<QPatch::LauncherHandlerCustom>();
        handler.CALLBACK_OnDownloadFinished = [this](ERRORLEVEL level, const std::string& text, auto) {
            outcome = {level, text};
        };
        handler.CALLBACK_PatchRetry = [this] { ++retries; };
        handler.CALLBACK_OnUpdateDownloading = [this](const QPatch::Status& status) {
            percent = status.totalProcessedPercent;
        };
        QPatch::Launcher::Instance().PatchOnceMK2(folder, address, handler);
    }
    // Use longer frames for a run that can't succeed and only waits.
    Outcome End(double frameSeconds = 1.0 / 60) {
        // If the waiting ends without an outcome, the substitute differs from the results that the
        // tests expect, so they fail with a readable text.
        waitUntil([this] { return outcome.has_value(); }, frameSeconds);
        return outcome.value_or(Outcome{ERRORLEVEL::UNKNOWN, "it never ended"});
    }
    Outcome Run(double frameSeconds = 1.0 / 60) {
        Start();
        return End(frameSeconds);
    }

    const QPatch::Status& Progress() const { return QPatch::Launcher::Instance().progress.status; }
    Files Installed() const {  // without the patcher's own files
        // Anything else that a run leaves, such as a pack, makes the comparison with data fail.
        const std::set<std::string> own = {"InstallDivision.txt", "PatchLevel.ini", "PatchLog.txt", "PatchedDate.txt",
                                           "PatchedVersion.0.txt"};
        Files files;
        // Throws if the folder doesn't exist, so a run must have created it before.
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            // Gives paths in the form of the keys in data, such as map/main/b.bytes.
            const std::string path = file.path().lexically_relative(folder);
            if (file.is_regular_file() && !own.contains(path)) files[path] = *ReadFile(file.path());
        }
        return files;
    }
};

}  // namespace game
