// Gives a test stored settings of its own.
#pragma once
#include "DataFolder.h"
#include "data/local/LocalData.h"
#include "engine/Preferences.h"

namespace game {

struct LocalStore : virtual DataFolder {
    LocalStore() { Restart(); }
    ~LocalStore() override {
        engine::preferences().removeAll();
        LocalData::Initialize();  // forgets them, also for the next test
        engine::closePreferences();
    }
    void Restart() {
        engine::closePreferences();
        LocalData::Initialize();
    }
    std::string File() const { return *ReadFile(folder + "/preferences"); }
};

}  // namespace game
