// Tests the files of our own patch server, as the client has them after its first patch.
#include "PatchFixture.h"
#include "data/loading/Loader.h"
#include "data/loading/QdtManager.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "engine/Application.h"
#include "model/field/FieldMapData.h"

namespace game {
namespace {

// Patches from the assets of the repository instead of the fixture's small made-up files. The
// server of the base fixture still runs, but address leads to patchServer. Settings shared by the
// whole program are saved first and put back by the destructor.
struct OurPatch : PatchFixture {
    const std::string oldFolder = dataFolder();
    const bool oldUsePatch = settings.usePatch, oldBinaryLoad = Loader::BinaryLoad;
    // The test program lies in the build folder of its clone.
    peer::PatchSite ours{
        ReadPatchSources(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../assets"), 105};
    // Declared after ours, so it is destroyed first and never answers from a site that is gone.
    // substr(1) cuts the leading slash from the path asked for.
    peer::WebServer patchServer{
        {{"/", [this](auto& asked, auto& faults) { return ours.Answer(asked.target.substr(1), faults); }}}};

    OurPatch() {
        setDataFolder(folder);
        settings.usePatch = true;
        address = patchServer.Url("");
    }
    ~OurPatch() override {
        QdtManager::Instance().Reset();
        setDataFolder(oldFolder);
        settings.usePatch = oldUsePatch;
        Loader::BinaryLoad = oldBinaryLoad;
    }
};

TEST_F(OurPatch, HoldsAllTablesAndTextsInBothForms) {
    for (const bool isBinary : {true, false}) {
        SCOPED_TRACE(isBinary);
        // Each form is patched from nothing; otherwise the version recorded by the first pass
        // would leave the second with nothing to fetch.
        std::filesystem::remove_all(folder);
        // The patcher and the loader have a switch each, and both must name the same form.
        settings.useBinaryQDT = Loader::BinaryLoad = isBinary;
        ASSERT_EQ(Run(), kSuccess);
        // Forgets the tables of the previous pass and then the log, so that the checks below
        // concern this load alone.
        QdtManager::Instance().Reset();
        takeLog();
        const auto loading = scene->run(QdtManager::Instance().LoadAllPatchedAsync());
        // The end of the coroutine says nothing about success, which is why the status is checked
        // next.
        EXPECT_TRUE(waitUntil([&] { return !loading; }));
        EXPECT_EQ(QdtManager::Instance().Status(), QdtManager::LoadStatus::Done);
        for (const std::string& line : takeLog()) EXPECT_EQ(line.find("does not exist"), line.npos) << line;
        EXPECT_EQ(COMMON_COMMANDER_INFO::Instance().GetTABLE().size(), 5u);
        EXPECT_TRUE(COMMON_LANGUAGE_INFO::Instance().GetTABLE(2));
        // A missing text would come back as its own key.
        EXPECT_NE(Util::Text("LOADING_TIP_1"), "LOADING_TIP_1");
        FieldMapData map;
        EXPECT_TRUE(map.LoadFieldMap());
        EXPECT_TRUE(map.GetFMCell({120, 80}).IsFree());  // where the first bases stand
    }
}

}  // namespace
}  // namespace game
