// Each test begins as the client does: what the one before it set or loaded is gone.
#include <gtest/gtest.h>

#include "core/GameEventHandler.h"
#include "core/TimerBase.h"
#include "data/LocalData.h"
#include "data/NBuildSettings.h"
#include "data/QdtManager.h"
#include "engine/Preferences.h"
#include "engine/Test.h"
#include "ui/GUIMain.h"
#include "ui/MessageBox.h"
#include "ui/ToastMessage.h"

namespace game {

struct FreshStart : testing::EmptyTestEventListener {
    FreshStart() { testing::UnitTest::GetInstance()->listeners().Append(this); }
    void OnTestStart(const testing::TestInfo&) override {
        GameEventHandler::Instance().Reset();  // its listeners may be gone
        engine::reset();
        LocalData::Reset();
        engine::closePreferences();
        QdtManager::Instance().Reset();
        NBuildSettings::DestroyInstance();
        TimerBase::Updater::DestroyInstance();
        GUIMain::ResetShutdown();
        MessageBox::RemoveAll();
        ToastMessage::RemoveAll();
    }
};
static auto& s_freshStart = *new FreshStart;  // the framework deletes it

}  // namespace game
