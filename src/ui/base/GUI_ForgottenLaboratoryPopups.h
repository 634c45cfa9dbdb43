// Rewards for points, tier by tier: those of each day, and those that the player gets once for all points together.
//     Open<GUI_ForgottenLaboratoryDailyPopup>({.score = score});
//     Open<GUI_ForgottenLaboratoryAllRewardPopup>({.target = EnumCategory::GuildFestival, .score = points});
#pragma once
#include "core/Enums.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {
// Forward declarations are enough here because the two handlers below take these events by
// reference only.
struct UI_FORGOTTENLAB_POINT_REWARD;
struct UI_GUILD_FESTIVAL_POINT_REWARD;

class GUI_ForgottenLaboratoryDailyPopup final : public PopupDisplay {
public:
    enum class Reward { ForgottenLab, GuildFestival };
    struct PARAM {
        // The laboratory window opens this popup with score alone, so it relies on this default.
        Reward type = Reward::ForgottenLab;
        std::int64_t score = 0;
    };
    struct ItemData {
        std::string text;
        std::vector<ObjID> rewards;
        bool isOwn = false;  // the tier that the player has reached
        // Compares text, rewards and isOwn together, so a row whose isOwn alone has flipped counts
        // as changed.
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "rewardblock";
        static constexpr int kSlots = 5;
        Bound<Label> lblTitle{"lblTitle"};
        BoundGroups<ItemSlot> slotRewards{"slotRewards", kSlots};
        Bound<SceneObject> goMyReward{"goMyReward"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<Label> lblCaption{"lblCaption"};
    Bound<UISheet> sheetRewards{"sheetRewards"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    PARAM m_param;
};

class GUI_ForgottenLaboratoryAllRewardPopup final : public PopupDisplay {
public:
    struct PARAM {
        // The laboratory window's point reward button passes only score and relies on this default
        // too.
        EnumCategory target = EnumCategory::ForgottenLab;  // or GuildFestival, or ExploreBattle
        std::int64_t score = 0;
    };
    struct ItemData {
        std::int64_t kind = 0;
        std::string title;
        std::vector<ObjID> rewards;
        // Both flags start false, which leaves room for a third state: a tier that is neither
        // taken nor ready to be taken.
        bool isTaken = false, canTake = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        static constexpr const char* OBJECTID = "rewardblock";
        static constexpr int kSlots = 5;
        Bound<Label> lblTitle{"lblTitle"}, lblReward{"btnReward/lblReward"};
        BoundGroups<ItemSlot> slotRewards{"slotRewards", kSlots};
        Bound<SceneObject> goCanReceive{"goCanReceive"}, goFxRoot{"goFxRoot"};
        Bound<UIButtonEx> btnReward{"btnReward"};
        Bound<Sprite> sprReward{"btnReward/sprReward"};
        // The effect is switched off here and again in OnStateAppeared, so one that was left on by
        // an earlier use doesn't show when the block comes back.
        void onDisable() override { goFxRoot->setActive(false); }

    protected:
        void OnInitialized() override;
        void OnStateAppeared() override { goFxRoot->setActive(false); }
        void OnUpdatedBlock(const ItemData& item) override;

    private:
        void OnClick();
    };
    Bound<Label> lblCaption{"lblCaption"};
    Bound<UISheet> sheetRewards{"sheetRewards"};

protected:
    void OnBuilt() override;

private:
    // False for ForgottenLab and ExploreBattle alike, so code that must tell those two apart has
    // to look at m_param.target itself.
    bool IsFestival() const { return m_param.target == EnumCategory::GuildFestival; }
    // Only raises the flag. The scrolling has to wait for ShowAll, since the rows must be in the
    // sheet first.
    void Begin() { m_isNew = true; }
    std::vector<ItemData> Rows() const;
    void ShowAll();
    void OnClick(const ItemData& row);
    void TakeWay();
    // Each target's reward event has its own type, hence two handlers.
    void OnPointReward(const UI_FORGOTTENLAB_POINT_REWARD& taken);
    void OnFestivalReward(const UI_GUILD_FESTIVAL_POINT_REWARD& taken);
    PARAM m_param;
    bool m_isNew = false;  // ShowAll scrolls to the first reward that isn't taken yet
};

}  // namespace game
