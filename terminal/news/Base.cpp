#include <optional>

#include "app/StageManager.h"
#include "core/Windows.h"
#include "core/text/Format.h"
#include "data/local/LocalData.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedText.h"
#include "engine/Preferences.h"
#include "events/ClientEvents.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/User.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "terminal/news/News.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/base/GUI_CommandLVPopup.h"
#include "ui/system/GUIScene.h"

namespace game {

// When the headquarters reach a new level, the client shows it in a window, but only at home and at that moment. This
// opens the window later for a player who was on the map or away, or whose window was closed unread by a story.
class HeadquartersNews final : public News {
public:
    void Update(const Listener& player) override {
        const GUIScene* const scene = GUIScene::Instance();
        const auto* const window = scene ? scene->GetDisplay<GUI_CommandLVPopup>() : nullptr;
        if (window && window->IsOpened()) {
            m_isRead = m_isRead.value_or(false) || player.window == window->OpenStamp();
        } else if (!std::exchange(m_isRead, std::nullopt).value_or(true)) {
            Celebrate();
        }
        const auto castle = HasData() ? User::BuildingContainer().Castle() : nullptr;
        const int level = castle ? castle->BuildingLevel : 0, before = std::exchange(m_level, level);
        const bool hasGrown = before > 0 && level > before;
        if (hasGrown && StageManager::IsCurrentStage(StageType::StageField))
            player.tell(OneLine(
                Util::TextFormat("COMMON_UI_POPUP_UPGRADE_COMPLETE_01", level, Util::GetNameFrom(castle->MyObjID))));
        if (!castle || !StageManager::IsCurrentStage(StageType::StageTerritory)) return;
        const std::string key = LocalData::MakeUserIDKey("CelebratedCastle");
        const int celebrated = engine::preferences().get(key, 0);
        if (celebrated == level) return;
        engine::preferences().set(key, level);
        if (celebrated > 0 && !hasGrown) Celebrate();
    }

private:
    static void Celebrate() {
        SubSequentJobManager::Push(SubSequentJob_BuildingUpgradeComplete{eBuildingKind::HEAD_QUARTER});
    }
    int m_level = 0;
    std::optional<bool> m_isRead;  // whether the player has read the open window; none: it is closed
};

// A player who leaves the window of daily gifts for an offer of the shop finds no way back to it.
class DailyGiftNews final : public News {
public:
    void Update(const Listener& player) override {
        const bool isOpen = Windows::IsOpen("GUI_EventWeekPopup");
        if (std::exchange(m_isOpen, isOpen) && !isOpen && User::AttendanceContainer().HasNewMark())
            player.tell(Said("The gift of this day still waits for you: \"Events\", then \"Daily gifts\"."));
    }

private:
    bool m_isOpen = false;
};

extern const std::vector<NewsMaker> kBaseNews = {Make<HeadquartersNews>, Make<DailyGiftNews>};

}  // namespace game
