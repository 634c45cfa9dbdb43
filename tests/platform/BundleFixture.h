// Writes a few asset bundles into a folder of the test's own, and opens them as the client does at its start.
#pragma once
#include <gtest/gtest.h>

#include "core/system/File.h"
#include "data/assets/ResourcesEx.h"
#include "data/assets/Storage.h"
#include "engine/Application.h"
#include "engine/Test.h"

namespace game {

// The constructor only writes the files. A test has to call Start before it asks Storage for
// anything in them.
struct BundleFixture : testing::Test {
    BundleFixture() {
        // The switch is static and would stay on for later tests, so the destructor turns it off
        // again.
        ResourcesEx::UseAssetBundle = true;
        // A chain of dependencies: scene needs town and shared, and town needs shared.
        WriteBundle("AssetBundleManifest", R"({"assets": {"AssetBundleManifest":
            {"kind": "Manifest", "dependencies": {"town": ["shared"], "scene": ["shared", "town"]}}}})");
        WriteBundle("town", R"({"assets": {"farm": {}, "territory_farm": {}, "bank": {"children": {"door": {}}}}})");
        WriteBundle("shared", R"({"assets": {"font_standard": {"kind": "Font"},
            "icons": {"kind": "Atlas", "width": 64, "height": 32, "sprites": {"food": [32, 0, 32, 16]}}}})");
        WriteBundle("scene", R"({"scenes": {"scene_town": {"ground": {}}}})");
        // Two entries are there for failures: "territory/lost" names an asset that town doesn't
        // hold, and "fx/smoke" leads to cut, whose content is no bundle.
        Write("buildInfo", R"({"m_Resources": {"town": {"m_Size": 99, "m_Hash": ""}, "shared": {}, "cut": {}},
            "m_Scenes": {"scene": {}},
            "m_PackName": {"territory/farm": "town", "territory/bank": "town",
                           "territory/territory_farm": "town", "territory/lost": "town",
                           "font/font_standard": "shared", "atlas/icons": "shared",
                           "fx/smoke": "cut"}})");
        Write("cut", "half a bun");
    }
    ~BundleFixture() override {
        engine::reset();
        ResourcesEx::UseAssetBundle = false;
    }

    std::string folder = engine::dataFolder();
    // ASSERT_TRUE returns from its function, which a constructor doesn't allow, so it stands in a
    // void helper. A failure leaves only Write, and the constructor goes on.
    void Write(const std::string& name, std::string_view content) {
        ASSERT_TRUE(WriteFile(folder + "/Android/" + name, content));
    }
    void WriteBundle(const std::string& name, const std::string& content) {
        // Puts 32 characters before the JSON, so the content of a bundle begins at offset 32. The
        // file cut is written without them.
        Write(name, std::string(32, '#') + content);
    }

    // The steps depend on their order: the lists are read first, then the preloading begins, and
    // the routine ends when nothing is left to load.
    engine::Routine Open() {
        co_await ResourcesEx::InitializeAsync(folder);
        co_await ResourcesEx::InitBuildInfo(folder);
        Storage::Instance().PreloadAssetBundleList();
        while (Storage::Instance().GetPreloadCount() > 0) co_await engine::nextFrame();
    }
    void Start() {
        const engine::RoutineHandle opening = Storage::Instance().run(Open());
        // Ends early once the routine is done. Ten frames have to be enough, or the assertion
        // fails.
        for (int i = 0; i < 10 && opening; ++i) engine::step();
        ASSERT_FALSE(opening);
        // Throws away the lines of the opening, so that Log gives a test only its own.
        engine::takeLog();
    }
    // The log lines since the last call, without their times.
    static std::vector<std::string> Log() {
        std::vector<std::string> lines = engine::takeLog();
        // "12.5 Missing farm" becomes "Missing farm". In a line without a space, npos + 1 is 0, so
        // nothing is cut.
        for (std::string& line : lines) line.erase(0, line.find(' ') + 1);
        return lines;
    }
};

}  // namespace game
