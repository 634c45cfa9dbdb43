// Each test begins as the client does: what the one before it set or loaded is gone.
#include <gtest/gtest.h>

#include "data/LocalData.h"
#include "data/NBuildSettings.h"
#include "data/QdtManager.h"
#include "engine/Preferences.h"
#include "engine/Test.h"
#include "ui/MessageBox.h"
#include "ui/ToastMessage.h"

namespace game {

struct FreshStart : testing::EmptyTestEventListener {
    FreshStart() { testing::UnitTest::GetInstance()->listeners().Append(this); }
    void OnTestStart(const testing::TestInfo&) override {
        engine::reset();
        LocalData::Reset();
        engine::closePreferences();
        QdtManager::Instance().Reset();
        NBuildSettings::DestroyInstance();
        MessageBox::RemoveAll();
        ToastMessage::RemoveAll();
    }
};
static auto& s_freshStart = *new FreshStart;  // the framework deletes it

}  // namespace game
