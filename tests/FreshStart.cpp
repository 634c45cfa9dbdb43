// Each test begins as the client does: what the one before it set or loaded is gone.
#include <gtest/gtest.h>

#include "core/events/GameEventHandler.h"
#include "core/time/RealTimer.h"
#include "core/time/TimerBase.h"
#include "data/loading/QdtManager.h"
#include "data/loading/TableData.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/EmojiProvider.h"
#include "engine/Clock.h"
#include "engine/Preferences.h"
#include "engine/Test.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/battles/ServerInvasionManager.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatUIHelper.h"
#include "model/field/Field.h"
#include "model/guild/MyGuild.h"
#include "model/missions/MissionGuideManager.h"
#include "net/RuntimeData.h"
#include "platform/servers/S3URL.h"
#include "story/jobs/SubSequentJobManager.h"
#include "story/jobs/TriggerEventManager.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIMain.h"

namespace game {

struct FreshStart : testing::EmptyTestEventListener {
    FreshStart() { testing::UnitTest::GetInstance()->listeners().Append(this); }
    void OnTestStart(const testing::TestInfo&) override {
        GameEventHandler::Instance().Reset();  // its listeners may be gone
        engine::reset();
        engine::setWallClock(m_firstDay);
        RealTimer::Instance().Set(DeviceNow());
        LocalData::Reset();
        engine::closePreferences();
        QdtManager::Instance().Reset();
        for (const TableLayout* const table : AllTables()) {
            if (table->constantValues) ResetConstants(*table);  // they outlive their tables
        }
        NBuildSettings::DestroyInstance();
        TimerBase::Updater::DestroyInstance();
        RuntimeData::ResetLoginVariables();
        S3URL::WasServerURL.clear();
        User::DestroyInstance();
        MyGuild::DestroyInstance();
        Global::DestroyInstance();
        Field::DestroyInstance();
        SubSequentJobManager::Reset();
        MissionGuideManager::ClearMissionGuide();
        TriggerEventManager::DestroyInstance();
        ChatManager::DestroyInstance();
        ServerInvasionManager::DestroyInstance();
        ChatUIHelper::DestroyInstance();
        EmojiProvider::DestroyInstance();
        GUIMain::ResetShutdown();
        MessageBox::RemoveAll();
        ToastMessage::RemoveAll();
    }

private:
    const std::int64_t m_firstDay = engine::wallClock();
};
static auto& s_freshStart = *new FreshStart;  // the framework deletes it

}  // namespace game
