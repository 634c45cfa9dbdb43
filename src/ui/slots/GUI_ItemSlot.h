// The tile with which every window shows a content: an item, a resource, a hero, a piece of equipment, a package ...
//     slot.Make(reward);                                      // icon, amount and what else the tables say of it
//     slot.Make(EnumCategory::Resource, EnumResourcePoint::Food, 500);
//     slot.Make(id, {.newItem = true, .detailView = true});
//     slot.SetDimmed(!canUse);                                // marks stay until they are set again
// Windows mostly have an ItemSlot, or a GUI_ItemSlotWrapper where their tile belongs.
#pragma once
#include <optional>

#include "core/ObjID.h"
#include "data/shown/FontColor.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/slots/ItemSlotLayout.h"

namespace game {

struct ItemSlotOptions {
    std::optional<std::int64_t> count = {};  // instead of the amount that the id carries
    bool newItem = false, firstItem = false, detailView = false;
    bool big = false;                               // for equipment
    EnumItemType itemType = EnumItemType::INVALID;  // PIECE and UNIT items have looks of their own
};
struct ItemSlotEquipment {
    std::int64_t KIND = 0;
    std::int64_t level = 0;  // below 0: it has none yet
    std::int64_t exp = 0, awakenLv = 0;
    bool locked = false;
    static ItemSlotEquipment Of(const ObjID& id);  // as the player's own one is
    bool operator==(const ItemSlotEquipment&) const = default;
};

class GUI_ItemSlot : public Component {
public:
    using UIType = ItemSlotLayout::UIType;

    GUI_ItemSlot() = default;
    Bound<UIButtonEx> btnItemSlot{""};

    // What the tables don't know shows an empty tile, and a line in the log.
    void Make(const ObjID& id, const ItemSlotOptions& options = {});
    void Make(std::uint64_t contentID, ItemSlotOptions options = {});  // as many as the player has
    template <class Kind>
    void Make(EnumCategory category, Kind kind, std::int64_t count, const ItemSlotOptions& options = {}) {
        Make(ObjID(category, kind, count), options);
    }
    void MakeEquipment(const ObjID& id, bool big = false, bool newItem = false) {
        MakeEquipment(ItemSlotEquipment::Of(id), big, newItem);
    }
    void MakeEquipment(const ItemSlotEquipment& equipment, bool big = false, bool newItem = false);
    void MakeItem(std::string_view spriteKey, bool firstItem = false);  // a picture alone
    void MakeEmpty();

    // Pictures, by sprite key; an empty one hides them.
    void SetIcon(bool active, std::string_view spriteKey) { SetSprite(Layout().sprIcon, active, spriteKey); }
    void SetIcon02(bool active, std::string_view spriteKey) { SetSprite(Layout().sprIcon02, active, spriteKey); }
    void SetGradeBackgroundSprite(std::string_view spriteKey);
    void SetUnitTierSprite(std::string_view spriteKey);
    void SetBackGround(bool active, std::string_view spriteKey) {
        SetSprite(Layout().sprBackGround, active, spriteKey);
    }
    void SetTiers(bool active, std::string_view spriteKey);
    void SetSetGroupIcon(bool active, std::string_view spriteKey) {
        SetSprite(Layout().sprSetGroupIcon, active, spriteKey);
    }

    // Marks.
    void SetSelected(bool select) { Show(Layout().goSelected, select); }
    void SetDimmed(bool dimmed) { Show(Layout().goDimmed, dimmed); }
    void SetBan(bool ban) { Show(Layout().goBan, ban); }
    void SetChecked(bool check) { Show(Layout().goChecked, check); }
    void SetNewMark(bool newMark) { Show(Layout().goNew, newMark); }
    void SetFirstMark(bool firstMark) { Show(Layout().goFirest, firstMark); }
    void SetDetailView(bool enable) { Show(Layout().goDetailView, enable); }
    void SetBonus(bool enable) { Show(Layout().goBonus, enable); }
    void SetRecruit(bool enable) { Show(Layout().goHeroRecruit, enable); }
    void SetBetter(bool active) { Show(Layout().goBetter, active); }
    void SetEquipLock(bool enable) { Show(Layout().goEquipLock, enable); }
    void SetLockCondition(bool active) { Show(Layout().goLockCondition, active); }
    void SetCheckCompletion(bool active) { Show(Layout().goCheckCompletion, active); }
    void SetQuestion(bool active) { Show(Layout().sprQuestion, active); }

    // Texts and bars.
    void SetCount(bool active, std::string_view text = {}, FONT_COLOR color = FONT_COLOR::WHITE_2);
    void SetBuffText(bool active, std::string_view text = {});
    void SetTimeInfoText(bool active, std::string_view text = {});
    void SetLock(bool enable, std::string_view text = {});
    void SetProductionLv(bool active, int lv = 0);
    void SetLevel(bool active, std::int64_t level);
    void SetMaxLevel();
    void SetAwaken(bool active, bool max, std::int64_t awakenLevel);
    void SetProgressBar(bool active, float rate);

    // What is left of a time. The slot doesn't count itself: its window updates it. Times are the server's
    // milliseconds, of the game's clock and, for events, of the calendar.
    void SetLimitTime(bool active, std::int64_t beginTime = 0, std::int64_t endTime = 0);
    void UpdateLimitTime(std::int64_t beginTime, std::int64_t endTime);
    void SetEventLimitTime(bool active, std::int64_t beginTime, std::int64_t endTime);
    void UpdateEventLimitTime(std::int64_t beginTime, std::int64_t endTime);

    // A slot has one effect at most; hiding it ends it.
    void BindEffect(std::string_view effectKey);
    void SetEffect(bool enable);
    SceneObject* GetEffectRoot() { return Layout().goFxNode; }  // null where the look has no place for effects
    void SetEnalbleAnimation(std::string_view key);             // plays whenever the tile appears

    void BindButtonEvent(const Callable<void()>& callback, bool oneshot = false);  // in place of the one before
    void SetCollider(bool enable);  // without it the slot takes no touches
    void SetDragScrollView(bool enable);
    Sprite* GetIconSprite() { return Layout().sprIcon; }
    static bool isValidCategory(EnumCategory category);

    static GUI_ItemSlot* TryInstantiate(SceneObject* parent, bool useCollider, Vec3 localPos = {},
                                        Vec3 localScale = {1, 1, 1}, const Quat& localRotate = {1, 0, 0, 0});
    static GUI_ItemSlot* TryInstantiate(const GUI_ItemSlot& origin, bool useCollider);  // in the same place

    ItemSlotLayout& Layout();  // the current one
    void onEnable() override;

protected:
    explicit GUI_ItemSlot(UIType only) : m_only(only), m_type(only) {}

private:
    bool TrySetActivateSlot(UIType type);
    static void Show(SceneObject* object, bool show) {
        if (object) object->setActive(show);
    }
    static void Show(Component* widget, bool show) {
        if (widget) Show(&widget->object(), show);
    }
    static void SetSprite(Sprite* sprite, bool active, std::string_view spriteKey);

    Callable<void()> m_onTap;
    Ref<ItemSlotLayout> m_layouts[UIType::END];
    const UIType m_only = UIType::END;  // END: all looks
    UIType m_type = UIType::ITEM;
};

}  // namespace game
