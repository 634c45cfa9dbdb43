// Gives a test data and assets folders of its own, empty at the start.
#pragma once
#include <gtest/gtest.h>
#include <unistd.h>

#include "core/system/File.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Application.h"

namespace game {

struct DataFolder : testing::Test {
    const std::string folder = testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->name() +
                               std::to_string(::getpid());  // the same test may run in another clone
    // Members are set before the constructor's body runs, so these still hold the former values,
    // which the destructor puts back for the next test.
    const std::string oldFolder = engine::dataFolder(), oldAssets = engine::assetsFolder();
    const bool oldUsePatch = NBuildSettings::Instance().usePatch;

    DataFolder() {
        // A run that was killed may have left a folder of the same name.
        std::filesystem::remove_all(folder);
        engine::setDataFolder(folder);
        engine::setAssetsFolder(folder + "/assets");
        NBuildSettings::Instance().usePatch = true;
    }
    // Runs after the destructors of derived fixtures, which can therefore still use the folder.
    ~DataFolder() override {
        engine::setDataFolder(oldFolder);
        engine::setAssetsFolder(oldAssets);
        NBuildSettings::Instance().usePatch = oldUsePatch;
        std::filesystem::remove_all(folder);
    }
    void Write(const std::string& path, std::string_view content) {
        // ASSERT needs a function that returns void, and on failure it leaves just this one; the
        // test goes on.
        ASSERT_TRUE(WriteFile(folder + "/" + path, content));
    }
    void WriteResource(const std::string& path, std::string_view content) {
        Write("assets/resources/" + path, content);
    }
};

}  // namespace game
