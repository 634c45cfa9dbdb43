// Two small lists about honor: what the player's own level changes, and how many points each level takes.
#pragma once
#include "ui/buttons/UIButtonEx.h"
#include "ui/player/HonorLevel.h"
#include "ui/system/PopupDisplay.h"

namespace game {

// Shows what the player's present level brings, in a sheet that is filled and then revealed each
// time the popup opens. OnBuilt sets up the label and the button once, and ShowLevel keeps the
// label current.
class GUI_CommanderVIPLevelPopup final : public PopupDisplay {
public:
    Bound<UISheet> _BuffSheet{"_BuffSheet"};
    Bound<UIButtonEx> _ButtonOK{"_ButtonOK"};
    Bound<Label> _LabelLevel{"_LabelLevel"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowLevel();
};

// Lists each level with its points. The rows come straight from a table and don't depend on the
// player, so no data change is listened for.
class GUI_CommanderVIPPopup final : public PopupDisplay {
public:
    struct Level {
        std::int64_t level = 0, points = 0;
    };
    class Block : public UISheetBlock<Level> {
    public:
        static constexpr const char* OBJECTID = "sheet_VIP";
        Bound<Label> _labelVIPLevel{"_labelVIPLevel"}, _labelRequireExp{"_labelRequireExp"};

    protected:
        void OnUpdatedBlock(const Level& row) override;
    };
    Bound<UISheet> _VIPSheet{"_VIPSheet"};

protected:
    void OnBuilt() override { Draws(&GUI_CommanderVIPPopup::ShowLevels); }
    // Returns to the top on each opening, so an earlier scroll position isn't kept.
    void OnOpened(const Param&) override { _VIPSheet->SetViewPosition(0, 0); }

private:
    void ShowLevels();
};

}  // namespace game
