// Shortens work that goes on in the home base: with one kind of accelerators, with gold, or with all that it takes.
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
    struct PARAM_FAKE {       // a tutorial shows how it is done
        float fFakeTime = 0;  // seconds
        ObjID ItemID;
        int count = 0;
    };
    static bool DoOpenByCondition(std::int64_t timedTaskID);

    // Spends a whole plan on a task; what would be wasted is asked first. With `lack` that runs instead when the items
    // don't last. False: there is no such task any more.
    static bool SendPacket_AllAcceleration(std::int64_t timedTaskID, const AccelerationPlan& plan, bool useComplete,
                                           const std::function<void()>& lack = {});

    struct ItemData {
        enum class Type { All, Item, Gold };  // in the order of the rows
        Type type = Type::Item;
        ObjID id;                  // an item or the player's gold; how many in Value1
        bool isCommon = false;     // it isn't for just this work
        std::int64_t seconds = 0;  // that one takes off; of all together, what they do
        std::int64_t count = 0;    // that he has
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

    Ptr<const UserTimedTaskObj> Task() const;  // null once it is over

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnLoop() override;
    void OnClosed(bool forced) override;

private:
    void Begin();
    void ShowAll();
    EnumAcceleration Group() const;    // of the items that work on it
    std::int64_t SecondsLeft() const;  // after what is free, rounded up
    bool IsFree() const;               // so little is left that it costs nothing
    std::vector<ItemData> Rows() const;
    void ShowItems();
    void ShowTask();
    void ShowButtons();
    void ShowFake(const PARAM_FAKE& fake);
    void OnSelect(ItemData& item);
    void OnCount(std::int64_t chosen);
    void Propose();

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
    std::optional<ItemData> m_selected;
    std::int64_t m_usedCount = 0;  // with the last request; it is offered again
    Ref<SceneObject> m_effect;
};

}  // namespace game
