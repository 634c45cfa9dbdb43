// Shortens a task in the home base: with accelerators of one kind, with gold, or with all the items that it takes.
//     GUI_TimedTaskAccelerationPopup::DoOpenByCondition(taskID);  // with a toast when there is nothing to shorten
#pragma once
#include "model/items/AccelerationPlan.h"
#include "ui/controls/AdvertButton.h"
#include "ui/controls/CountSelector.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct DATA_BASE_INFO_USER_TIMEDTASK;
struct UserTimedTaskObj;
namespace proto {
struct GS_TIMEDTASK_ACCELERATION_ACK;
}

class GUI_TimedTaskAccelerationPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t timedTaskID = 0;
    };
    struct PARAM_FAKE {       // for a tutorial that only demonstrates the popup
        float fFakeTime = 0;  // seconds
        ObjID ItemID;
        int count = 0;
    };
    static bool DoOpenByCondition(std::int64_t timedTaskID);

    // Uses all items of a plan on a task. The player is asked first if much time would be wasted. `lack` runs instead
    // when the items don't suffice. False: the task is over.
    static bool SendPacket_AllAcceleration(std::int64_t timedTaskID, const AccelerationPlan& plan, bool useComplete,
                                           const std::function<void()>& lack = {});

    struct ItemData {
        enum class Type { All, Item, Gold };  // in the order of the rows
        Type type = Type::Item;
        ObjID id;                  // an item, or gold
        bool isCommon = false;     // works on any task, not just on this kind
        std::int64_t seconds = 0;  // that one item takes off; All: that the whole plan takes off
        std::int64_t count = 0;    // how many the player has
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> m_lblName{"m_lblName"};
        Bound<GUI_ItemSlotWrapper> m_itemSlot{"m_itemSlot"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
        void OnStateSelected() override { ShowSelected(true); }
        void OnStateUnselected() override { ShowSelected(false); }

    private:
        void ShowSelected(bool selected);
    };

    Bound<Label> m_lblBonusTime{"m_lblBonusTime"}, m_lblRemainedTime{"m_lblRemainedTime"};
    Bound<ProgressBar> m_prgRemainedTime{"m_prgRemainedTime"}, m_prgAccelTime{"m_prgAccelTime"};
    Bound<SceneObject> m_goProgressEffectRoot{"m_goProgressEffectRoot"}, m_goSliderGroup{"m_goSliderGroup"};
    Bound<UISheet> m_sheetItem{"m_sheetItem"};
    Bound<Label> m_lblAccelerationTime{"m_lblAccelerationTime"}, m_lblItemCount{"m_goSliderGroup/m_lblItemCount"};
    CountSelector count{{.slider = "m_goSliderGroup/m_sldItemCountBar",
                         .minus = "m_goSliderGroup/m_btnDecrease",
                         .plus = "m_goSliderGroup/m_btnIncrease",
                         .sliderFromLeast = true}};
    Bound<UIButtonEx> m_btnAcceleration{"m_btnAcceleration"};
    Bound<Label> m_lblAcceleration{"m_btnAcceleration/m_lblAcceleration"};
    AdvertButton m_btnAdView{"m_btnAdView"};
    Bound<Label> m_lblAdViewButton{"m_btnAdView/m_lblAdViewButton"};
    Bound<SceneObject> m_goAdEffect{"m_btnAdView/m_goAdEffect"}, m_goAdToolTip{"m_goAdToolTip"};
    Bound<Label> m_lblAdToolTip{"m_goAdToolTip/m_lblAdToolTip"};

    Ptr<const UserTimedTaskObj> Task() const;  // null once the task is over

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    void AskForAdverts();  // how often the player has watched one today
    void Begin();
    void ShowAll();
    EnumAcceleration Group() const;    // the accelerators that work on the task
    std::int64_t SecondsLeft() const;  // without the free time, rounded up
    bool IsFree() const;               // so little time is left that finishing costs nothing
    std::vector<ItemData> Rows() const;
    void ShowItems();
    void ShowTask();
    void ShowButtons();
    void ShowFake(const PARAM_FAKE& fake);
    void OnSelect(ItemData& item);
    void OnCount(std::int64_t chosen);
    std::int64_t Useful() const;  // how many of the selected item can shorten the task
    void Propose();
    void FollowTime();

    void ShowAdvert();
    void OnClickAdvert();
    void OnClickStart();
    void Spend();
    void UseAll();
    void OfferGold();
    void OnTaskChanged(const DATA_BASE_INFO_USER_TIMEDTASK& changed);
    void OnAccelerated(const proto::GS_TIMEDTASK_ACCELERATION_ACK& answer);

    PARAM m_param;
    bool m_isFake = false;
    std::int64_t m_secondsLeft = 0;  // when the counts last followed the time
    std::optional<ItemData> m_selected;
    std::int64_t m_chosenCount = 0;  // what the player has chosen or used, which is proposed again; 0: nothing
    Ref<SceneObject> m_effect;
};

}  // namespace game
