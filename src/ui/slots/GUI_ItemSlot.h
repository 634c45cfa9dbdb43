// The tile with which every window shows a content: an item, a resource, a hero, a piece of equipment, a package ...
//     slot.Make(reward);                                      // icon, amount and what else the tables say of it
//     slot.Make(EnumCategory::Resource, EnumResourcePoint::Food, 500);
//     slot.Make(id, {.newItem = true, .detailView = true});
//     slot.SetDimmed(!canUse);                                // marks stay until they are set again
// Most windows use it through an ItemSlot or a GUI_ItemSlotWrapper.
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
    bool big = false;                               // the large tile, only for equipment
    EnumItemType itemType = EnumItemType::INVALID;  // PIECE and UNIT items have looks of their own
};
struct ItemSlotEquipment {
    std::int64_t KIND = 0;
    std::int64_t level = 0;  // below 0: no level yet
    std::int64_t exp = 0, awakenLv = 0;
    bool locked = false;
    static ItemSlotEquipment Of(const ObjID& id);  // with the state of the player's own piece
    bool operator==(const ItemSlotEquipment&) const = default;
};

class GUI_ItemSlot : public Component {
public:
    using UIType = ItemSlotLayout::UIType;

    GUI_ItemSlot() = default;
    Bound<UIButtonEx> btnItemSlot{""};

    // A content that the tables don't know gives an empty tile and an error in the log.
    void Make(const ObjID& id, const ItemSlotOptions& options = {});
    void Make(std::uint64_t contentID, ItemSlotOptions options = {});  // count: how many the player has
    template <class Kind>
    void Make(EnumCategory category, Kind kind, std::int64_t count, const ItemSlotOptions& options = {}) {
        Make(ObjID(category, kind, count), options);
    }
    void MakeEquipment(const ObjID& id, bool big = false, bool newItem = false) {
        MakeEquipment(ItemSlotEquipment::Of(id), big, newItem);
    }
    void MakeEquipment(const ItemSlotEquipment& equipment, bool big = false, bool newItem = false);
    void MakeItem(std::string_view spriteKey, bool firstItem = false);  // only a picture
    void MakeEmpty();

    // Pictures, by sprite key. An empty key hides the picture.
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

    // The time left. The slot doesn't count down by itself: its window calls the update functions. Times are the
    // server's, in milliseconds: game time, and calendar time for events.
    void SetLimitTime(bool active, std::int64_t beginTime = 0, std::int64_t endTime = 0);
    void UpdateLimitTime(std::int64_t beginTime, std::int64_t endTime);
    void SetEventLimitTime(bool active, std::int64_t beginTime, std::int64_t endTime);
    void UpdateEventLimitTime(std::int64_t beginTime, std::int64_t endTime);

    // A slot has one effect at most; hiding it ends it.
    void BindEffect(std::string_view effectKey);
    void SetEffect(bool enable);
    SceneObject* GetEffectRoot() { return Layout().goFxNode; }  // null where the look has no place for effects
    void SetEnalbleAnimation(std::string_view key);             // plays whenever the tile appears

    void BindButtonEvent(const Callable<void()>& callback, bool oneshot = false);  // replaces the previous callback
    void SetCollider(bool enable);  // without it the slot takes no touches
    void SetDragScrollView(bool enable);
    Sprite* GetIconSprite() { return Layout().sprIcon; }
    static bool isValidCategory(EnumCategory category);

    static GUI_ItemSlot* TryInstantiate(SceneObject* parent, bool useCollider, Vec3 localPos = {},
                                        Vec3 localScale = {1, 1, 1}, const Quat& localRotate = {1, 0, 0, 0});
    static GUI_ItemSlot* TryInstantiate(const GUI_ItemSlot& origin, bool useCollider);  // in the place of `origin`

    ItemSlotLayout& Layout();  // the current look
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
    const UIType m_only = UIType::END;  // the only look that this slot has; END: all of them
    UIType m_type = UIType::ITEM;
};

}  // namespace game
