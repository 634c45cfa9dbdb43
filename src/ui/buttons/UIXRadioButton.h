// A group of decorated buttons of which at most one is checked:
//     Bound<UIXRadioButton> rdo_Level{"rdo_Level"};
//     BindControlEvent(rdo_Level, &Me::OnChangeLevel);  // where UIXRadioButton::currentItem tells which
//     rdo_Level->SetCheck(3, true);                     // the item with the identifier 3
// The items are all those below the group, unless its template lists them. Nothing is checked at first.
#pragma once
#include "ui/buttons/UIXButton.h"

namespace game {

class UIXRadioButton;

class UIXRadioButtonItem final : public UIXButtonBase {
public:
    UIXRadioButton* Parent() const;
    bool isEnabled() const override;  // only if the group is enabled, too
    bool isOwnEnabled() const { return UIXButtonBase::isEnabled(); }
    bool isChecked() const override { return m_checked && m_parent; }
    bool SetCheck(bool value, bool instant = false) override;

    void touchPressed(bool down) override;
    void touchClicked() override;

protected:
    bool IsCallingMyCallback() const override;

private:
    friend class UIXRadioButton;
    void SetParentInternal(UIXRadioButton* group);
    Ref<UIXButton> m_parent;
    bool m_checked = false;
};

class UIXRadioButton final : public UIXButton {
public:
    using OnValidate = Callable<bool(UIXRadioButton& group, UIXRadioButtonItem& item, bool willBeCheckOn)>;

    static inline Ref<UIXRadioButtonItem> currentItem;   // the item that was touched, while the group's callbacks run
    static inline Ref<UIXRadioButtonItem> previousItem;  // the item that loses its check, during onChange
    Event<void()> onChange;
    Setting<bool> m_changeCheckStateWhenPress{"m_changeCheckStateWhenPress"};  // false: by the click
    Setting<bool> m_allowClickToTurnOff{"m_allowClickToTurnOff"};
    Links<UIXRadioButtonItem> m_repoItem{"m_repoItem"};

    void AddItem(UIXRadioButtonItem& item);
    void RemoveItem(UIXRadioButtonItem& item);
    bool ExistsItem(const UIXRadioButtonItem* item) const { return GetIndexOf(item) >= 0; }
    UIXRadioButtonItem* FindItem(int itemID) const;
    int GetIndexOf(const UIXRadioButtonItem* item) const;  // -1: not in this group
    int ItemCount() const { return static_cast<int>(m_repoItem.size()); }
    UIXRadioButtonItem* Item(int index) const;
    UIXRadioButtonItem* GetCheckedItem() const;
    int CheckedItemIndex() const { return GetIndexOf(GetCheckedItem()); }
    void SetValidateCallback(OnValidate onValidate) { m_onValidate = std::move(onValidate); }

    // These neither ask the validate callback nor raise onChange. They return the item that has lost its check, if any.
    UIXRadioButtonItem* SetCheck(UIXRadioButtonItem* item, bool value, bool instant = false);
    UIXRadioButtonItem* SetCheck(int itemID, bool checkon, bool instant = false);
    UIXRadioButtonItem* SetCheckIndex(int index, bool checkon, bool instant = false);
    UIXRadioButtonItem* SetCheckOffAll(bool instant = false);

    // The group has no look of its own, so these ask its items.
    bool NeedToDecorate() const override;
    bool isHighlighted() const override;
    bool isChecked() const override { return GetCheckedItem(); }
    bool SetHighlight(bool, bool = false) override { return false; }
    bool Refresh() override;
    void Decorate(bool instant, bool forced = false) override;

    void awake() override;
    void start() override {}
    void onEnable() override {}
    void onDisable() override {}
    void touchPressed(bool) override {}
    void touchClicked() override {}

protected:
    void InvokePressEvent(bool isPressed) override;
    void InvokeClickEvent() override;

private:
    friend class UIXRadioButtonItem;
    using UIXButton::SetCheck;
    void NotifyOnPressInternal(UIXRadioButtonItem& item, bool isPressed);
    void NotifyOnClickInternal(UIXRadioButtonItem& item);
    void ProcessOnChange(UIXRadioButtonItem& item);

    OnValidate m_onValidate;
};

}  // namespace game
