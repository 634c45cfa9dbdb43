// A patched data folder of the test's own, empty at its start.
#pragma once
#include <gtest/gtest.h>

#include "core/File.h"
#include "data/GamePath.h"
#include "data/NBuildSettings.h"

namespace game {

struct DataFolder : testing::Test {
    const std::string folder = testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->name();
    const std::string oldFolder = GamePath::PersistentDataPath();
    const bool oldUsePatch = NBuildSettings::Instance().usePatch;

    DataFolder() {
        std::filesystem::remove_all(folder);
        GamePath::SetPersistentDataPath(folder);
        NBuildSettings::Instance().usePatch = true;
    }
    ~DataFolder() override {
        GamePath::SetPersistentDataPath(oldFolder);
        NBuildSettings::Instance().usePatch = oldUsePatch;
        std::filesystem::remove_all(folder);
    }
    void Write(const std::string& path, std::string_view content) {
        ASSERT_TRUE(WriteFile(folder + "/" + path, content));
    }
};

}  // namespace game
