// Shows what players can achieve in the world war: tabs, and below them the missions by category. The rows can be
// drawn, but the missions aren't settled yet, so nothing fills the lists.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_WorldAchievementPopup_Sheet final : public PopupDisplay {
public:
    struct Tab {
        std::int64_t kind = 0;
        bool isSelected = false;
    };
    class TabBlock : public UISheetBlock<Tab> {
    public:
        Bound<UIButtonEx> btnBlock{""};
        Bound<Label> lblText{"lblText"};
        Bound<Sprite> sprIcon{"sprIcon"};

    protected:
        void OnUpdatedBlock(const Tab& tab) override;
    };
    struct Category {
        std::int64_t kind = 0;
    };
    class CategoryBlock : public UISheetBlock<Category> {
    public:
        static constexpr const char* OBJECTID = "categoryblock";
        Bound<Label> lblTitle{"lblTitle"}, lblDesc{"lblDesc"};

    protected:
        void OnUpdatedBlock(const Category& category) override;
    };
    struct Mission {};
    class MissionBlock : public UISheetBlock<Mission> {  // what it shows isn't settled yet
    public:
        static constexpr const char* OBJECTID = "missionblock";
        Bound<Label> lblTitle{"lblTitle"};
        Bound<Sprite> sprIcon{"sprIcon"};

    protected:
        void OnUpdatedBlock(const Mission&) override {}
    };
    Bound<UISheet> sheetTab{"sheetTab"}, sheetContent{"sheetContent"};
};

}  // namespace game
