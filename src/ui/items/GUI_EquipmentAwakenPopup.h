// Tries to awaken a piece of the commander's equipment; an attempt can fail. Lies over the popup that shows the piece.
//     Open<GUI_EquipmentAwakenPopup>({.ItemID = piece});
#pragma once
#include "data/shown/BuffLines.h"
#include "ui/items/AwakenGauge.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct EquipmentAwakenRow;
struct EquipmentItemObj;
struct UI_EQUIPMENT_AWAKENUPGRADE;

class GUI_EquipmentAwakenPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID ItemID;
    };
    struct Option {  // an option's value now, and after the next awakening if there is one
        std::string name, before, after;
        bool hasNext = true;
        bool operator==(const Option&) const = default;
    };
    const ObjID& Piece() const { return m_param.ItemID; }
    static std::vector<Option> Compare(std::vector<Util::BuffLine> now, std::vector<Util::BuffLine> next);

    class Block : public UISheetBlock<Option> {
    public:
        Bound<Label> m_lblOptionDetail{"m_lblOptionDetail"}, m_lblOptionBeforeValue{"m_lblOptionBeforeValue"};
        Bound<Label> m_lblOptionAfterValue{"m_lblOptionAfterValue"};
        Bound<SceneObject> m_goArrow{"m_goArrow"};

    protected:
        void OnInitialized() override { m_before = m_lblOptionBeforeValue->object().localPosition; }
        void OnUpdatedBlock(const Option& option) override;

    private:
        Vec3 m_before;
    };

    BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
    Bound<Label> lblTitleItemName{"lblTitleItemName"}, lblTitleItemTier{"lblTitleItemTier"};
    Bound<Label> lblOptionBeforeGrade{"lblOptionBeforeGrade"}, lblOptionAfterGrade{"lblOptionAfterGrade"};
    Bound<Label> lblHaveResourceNumber{"lblHaveResourceNumber"}, lblNeedResourceNumber{"lblNeedResourceNumber"};
    BoundList<Sprite> m_IconSprite{"m_IconSprite", 2};
    Bound<SceneObject> goPercent{"goPercent"};
    Bound<Label> lblUpgradePercent{"goPercent/lblUpgradePercent"};
    AwakenGauge gauge{{.bar = "progressAwakenNow",
                       .arrow = "goNowArrow",
                       .end = "goMaxArrow",
                       .points = "lblProgressFiberNow",
                       .most = "lblProgressFiberMax"}};
    Bound<ProgressBar> progressAwakenNextTo{"progressAwakenNextTo"};  // after one more attempt
    Bound<UISheet> m_SheetOption{"m_SheetOption"};
    Bound<UIButtonEx> btnDoAwaken{"btnDoAwaken"}, btnAwakenHelp{"btnAwakenHelp"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    struct Awakening {
        const EquipmentAwakenRow *now = nullptr, *next = nullptr;  // next is null after the last awakening
        bool canPay = false;
        bool CanTry() const { return now && next && canPay; }
    };
    Awakening Look() const;
    void Begin();
    void ShowAll();
    void ShowGrades(std::int32_t grade, bool isLast);
    void OnClickAwaken();
    void OnAwakened(const UI_EQUIPMENT_AWAKENUPGRADE& awakened);
    Routine WaitForPlay();

    PARAM m_param;
    Vec3 m_beforeGrade;       // original position of lblOptionBeforeGrade
    RoutineHandle m_waiting;  // runs while the result of an attempt plays
};

}  // namespace game
