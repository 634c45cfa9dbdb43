// Shows what the player has drawn, two things a row, one row after the other. A touch shows all that is left. From here
// he can draw again.
//     Open<GUI_GachaResultWindow>({.GachaKIND = kind, .GachaCount = 10, .lstReward = rewards, .lstLuckyReward =
//     lucky});
#pragma once
#include "ui/heroes/DrawButton.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_GachaResultWindow final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t GachaKIND = 0;
        std::int32_t GachaCount = 0;
        std::vector<ObjID> lstReward, lstLuckyReward;  // all of them, and which of them are great
        Callable<void()> CloseCallback = {};           // unless he draws again
        bool bCutsceneSkip = false;                    // he is in a hurry
    };
    struct Reward {
        ObjID id;
        bool isGreat = false;
        bool completesHero = false;  // whom he can recruit now
    };
    struct ItemData {
        int row = 0;
        bool isBonus = false;  // no draw's own
        bool isShown = false;  // by now
        std::vector<Reward> rewards;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<SceneObject> go_sheetBlock{"go_sheetBlock"};
        Bound<Label> lbl_resultCount{"go_sheetBlock/lbl_resultCount"};
        BoundGroups<ItemSlot> listRewardItemSlot{"go_sheetBlock/listRewardItemSlot", 2};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    // The rewards with which he has enough pieces of a hero whom he lacks, by their places. The bag has them already.
    static std::vector<std::size_t> CompletingHeroes(const std::vector<ObjID>& rewards);

    Setting<float> m_fDelayItemAppearance{"m_fDelayItemAppearance", 1};  // seconds
    Setting<float> m_fDelayInterval{"m_fDelayInterval", 0.5f};
    Bound<UISheet> sheetGachaResult{"sheetGachaResult"};
    Bound<UIButtonEx> btn_OK{"btn_OK"};
    BoundGroups<DrawButton> listButton{"listButton", 2};

    bool UseAnyTouchInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    bool ConfirmToClose(const Button* pressed) override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    void Begin();
    void ShowButtons();
    Routine Reveal();
    void ShowRow(ItemData& row);
    void OnClickGacha(int button);
    void OnClickConfig() { Close(); }

    PARAM m_param;
    RoutineHandle m_revealing;
    bool m_canSkip = false, m_skips = false, m_showsAll = false, m_drawsAgain = false;
};

}  // namespace game
