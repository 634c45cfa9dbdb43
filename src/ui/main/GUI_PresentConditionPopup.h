// The status board of the home base. Its sections tell what is in progress, idle or locked, and each row leads to where
// the player can change that.
#pragma once
#include "core/Enums.h"
#include "model/tasks/TaskSlots.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"
#include "ui/tooltips/GUI_ToolTip.h"

namespace game {

class GUI_PresentConditionPopup final : public PopupDisplay {
public:
    struct Title {
        EnumPresentCondition section{};
    };
    struct Condition {
        // Idle, locked, in progress, or built but not yet able to produce.
        enum class State { NONE, LOCK, TIMETASK, LOCK_FUNC };
        EnumPresentCondition section{};
        State state{};
        std::string name = {};  // display text, not a key
        eBuildingKind building{};
        std::int64_t value = 0;      // a timed task, a treasure's content id, an operation's kind, or a count
        std::int32_t buffGroup = 0;  // for buffs
        SecurityType security{};     // for means of defence
        ObjID march = {}, host = {}, squad = {};  // for troops
    };

    class TitleBlock final : public UISheetBlock<Title> {
    public:
        static constexpr const char* OBJECTID = "Title_Block";
        Bound<Sprite> sprIcon{"sprIcon"};
        Bound<Label> lblTitle{"lblTitle"};

    protected:
        void OnUpdatedBlock(const Title& title) override;
    };
    class Block final : public UISheetBlock<Condition> {
    public:
        static constexpr const char* OBJECTID = "Sheet_Block";
        enum Button { NONE, MOVE, BUY, ACCEL, FREE, COMPLETE };
        Bound<Label> lblName{"lblName"}, lblTime{"lblTime"}, lblLockFunc{"lblLockFunc"};
        Bound<ProgressBar> prgTimeTask{"prgTimeTask"};
        Bound<SceneObject> goActiveLabel{"goActiveLabel"}, goNudge{"goNudge"}, goLock{"btnLock"};
        Bound<UIButtonEx> btnMove{"btnMove"}, btnAccel{"btnAccel"}, btnFree{"btnFree"}, btnBuy{"btnBuy"};
        Bound<UIButtonEx> btnComplete{"btnComplete"}, btnToolTip{"btnToolTip"};
        Bound<Sprite> sprMove{"btnMove/sprMove"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const Condition& row) override;
        void update() override;
        void onDestroy() override;

    private:
        void OnClickToolTip();
        Ref<GUI_ToolTip> m_toolTip;
    };

    Bound<UISheet> sheet{"sheet"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    void ShowAll();
    void OnButton(Condition& row, int button);
    bool Move(const Condition& row);  // false: there is nowhere to go
    void SpeedUp(std::int64_t task);
};

}  // namespace game
