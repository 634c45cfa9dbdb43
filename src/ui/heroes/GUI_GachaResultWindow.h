// Shows what the player has drawn, two rewards in a row, one row after the other. A touch reveals all that is left. The
// player can draw again from here.
//     Open<GUI_GachaResultWindow>(
//         {.GachaKIND = kind, .GachaCount = 10, .lstReward = rewards, .lstLuckyReward = lucky});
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
        std::vector<ObjID> lstReward, lstLuckyReward;  // all rewards, and the great ones among them
        Callable<void()> CloseCallback = {};           // not called if the player draws again
        bool bCutsceneSkip = false;                    // the player has skipped the cutscene: all rows appear at once
    };
    struct Reward {
        ObjID id;
        bool isGreat = false;
        bool completesHero = false;  // the player can now recruit the hero
    };
    struct ItemData {
        int row = 0;
        bool isBonus = false;  // an extra row, not the result of a draw
        bool isShown = false;  // already revealed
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
    // Indices of the rewards that give the player enough pieces of a hero whom he lacks. The bag already contains the
    // rewards.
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
