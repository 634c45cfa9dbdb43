// When the player's base was protected, and by what.
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BuffLogPopup final : public PopupDisplay {
public:
    struct ItemData {
        std::uint64_t id = 0;
        std::int64_t item = 0;
        std::int64_t beginTime = 0, endTime = 0, duration = 0;  // seconds
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_BeginTime{"lbl_BeginTime"}, lbl_EndTime{"lbl_EndTime"};
        BoundList<SceneObject> go_NameSprite{"go_NameSprite", 2};  // rows alternate between the two

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheet_Log{"sheet_Log"};

    static std::string IntervalText(std::int64_t seconds);  // days, hours and minutes
    static std::string TimeText(std::int64_t realTime);     // in the phone's local time, to the second

protected:
    void OnBuilt() override;

private:
    void ShowAll();
};

}  // namespace game
