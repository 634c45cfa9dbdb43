// Shows the player's honor: his level, the daily reward, and what each level brings, with the package that it offers.
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/player/HonorLevel.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {
// A declaration is enough for both types, because this header only takes references to them. Code
// that includes the popup need not see their full definitions.
struct DATA_BASE_INFO_VIP_DAILY_REWARD;
struct PackageShopData;

// Two kinds of data meet here. The honor bar and the daily reward belong to the player himself,
// while the reward, the package and the buffs follow the level that is looked at in the list. That
// level is kept in m_level, apart from the one the player has reached.
class GUI_CommanderHonorMainPopup final : public PopupDisplay {
public:
    // An empty next cannot say by itself whether the effect is missing at the next level or that
    // level does not exist, so isLast carries the second case.
    struct Buff {  // an effect at the selected level and at the next one
        std::int64_t kind = 0;
        std::uint64_t effect = 0, target = 0;
        std::optional<ObjID> now = {}, next = {};
        bool isLast = false;  // there is no next level
    };
    class BuffBlock : public UISheetBlock<Buff> {
    public:
        static constexpr const char* OBJECTID = "SheetBlock_BuffList";
        Bound<Label> lbl_buffTitle{"lbl_buffTitle"}, lbl_buffPrevious{"lbl_buffPrevious"}, lbl_buffNext{"lbl_buffNext"};
        Bound<Label> lbl_buffNew{"lbl_buffNew"};
        Bound<Sprite> spr_buffIcon{"spr_buffIcon"}, spr_buffArrow{"spr_buffArrow"};
        KeptUIEffect effect{"go_FXRoot"};

    protected:
        void OnUpdatedBlock(const Buff& buff) override;
        void onDisable() override { effect.Show(""); }
    };
    // Where a level stands against the player's own: if he is at 5, then 4 is Before, 5 is Now and
    // 6 is NotYet. There are as many values as objects in go_spriteStateList.
    enum class Reached { Before, Now, NotYet };
    struct Level {
        std::int64_t level = 0;
        Reached reached{};
        // Independent of reached, since a level can be looked at before the player has got there.
        bool isSelected = false, hasNewPackage = false;
        // Compares every member, so a row that differs only in its selection or its package mark
        // counts as changed. A member added later joins the comparison by itself.
        bool operator==(const Level&) const = default;
    };
    class LevelBlock : public UISheetBlock<Level> {
    public:
        static constexpr const char* OBJECTID = "SheetBlock_HonorList";
        Bound<UIButtonEx> btn_honor{"btn_honor"};
        Bound<Label> lbl_honorLevel{"btn_honor/lbl_honorLevel"};
        BoundList<SceneObject> go_spriteStateList{"btn_honor/go_spriteStateList", 3};
        Bound<SceneObject> go_spriteSelect{"btn_honor/go_spriteSelect"}, go_nudge{"btn_honor/go_nudge"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const Level& row) override;
    };

    Bound<Sprite> spr_honorImage{"spr_honorImage"};
    Bound<Label> lbl_honorImageLevel{"spr_honorImage/lbl_honorImageLevel"};
    HonorBar honor{"lbl_honorCurrentLevel", "lbl_honorNextLevel", "prog_honorExp"};
    Bound<UIButtonEx> btn_honorPurchase{"btn_honorPurchase"};

    Bound<UIButtonEx> btn_dailyReward{"btn_dailyReward"};
    Bound<Sprite> spr_dailyRewardBox{"btn_dailyReward/spr_dailyRewardBox"};
    Bound<SceneObject> go_dailyRewardNudge{"btn_dailyReward/go_dailyRewardNudge"};
    KeptUIEffect glow{"btn_dailyReward/go_dailyRewardFXRoot"};

    Bound<UISheet> sheet_honorList{"sheet_honorList"};
    Bound<SceneObject> go_honorTooltip{"go_honorTooltip"};  // shown while a package is new

    Bound<SceneObject> go_rewardInfo{"go_rewardInfo"}, go_rewardNone{"go_rewardNone"};  // reward of the next level
    Bound<Label> lbl_rewardTitle{"go_rewardInfo/lbl_rewardTitle"}, lbl_rewardDec{"go_rewardInfo/lbl_rewardDec"};
    BoundGroup<ItemSlot> slot_rewardItem{"go_rewardInfo/slot_rewardItem"};

    // The names in here are relative to the object that the group is bound to, go_packageInfo, and
    // not to the popup's root.
    struct Package {
        Bound<TextureWidget> tex_packageMagnifier{"tex_packageMagnifier"};
        Bound<Sprite> spr_packageBoxOpen{"spr_packageBoxOpen"};
        Bound<Label> lbl_packageTitle{"lbl_packageTitle"}, lbl_packageLock{"lbl_packageLock"};
        Bound<UIButtonEx> btn_packageInfo{"btn_packageInfo"}, btn_packagePurchase{"btn_packagePurchase"};
        // Cash and gems have separate objects with their own price labels, both inside the one
        // purchase button.
        Bound<SceneObject> go_packageCash{"btn_packagePurchase/go_packageCash"};
        Bound<Label> lbl_packageCashPrice{"btn_packagePurchase/go_packageCash/lbl_packageCashPrice"};
        Bound<SceneObject> go_packageGem{"btn_packagePurchase/go_packageGem"};
        Bound<Label> lbl_packageGemPrice{"btn_packagePurchase/go_packageGem/lbl_packageGemPrice"};
        // The string has to match the object's name in the layout letter for letter.
        Bound<SceneObject> go_purcahseComplete{"go_purcahseComplete"};
    };
    BoundGroup<Package> package{"go_packageInfo"};
    Bound<SceneObject> go_packageNone{"go_packageNone"};

    Bound<UISheet> sheet_buffList{"sheet_buffList"};
    Bound<Label> lbl_beforeLevel{"lbl_beforeLevel"}, lbl_afterLevel{"lbl_afterLevel"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ReturnToOwnLevel();
    void ShowHonor();
    void ShowDaily();
    void ShowSelected();
    void ShowLevels();
    void ShowReward();
    void ShowPackage();
    void ShowPrice(const PackageShopData& offer);
    void ShowBuffs();
    void OnClickLevel(Level& row);
    void OnClickDaily();
    void OnDailyReward(const DATA_BASE_INFO_VIP_DAILY_REWARD& taken);
    void OnClickReward();
    void OnClickPackageInfo();
    void OnClickPurchase();

    std::int64_t m_level = 0;  // the level that the player looks at
    bool m_goesToLevel = false;
    ObjID m_reward;
};

}  // namespace game
