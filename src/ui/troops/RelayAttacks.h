// A troop may fight the same target several times before it comes home. Which choices the player has, and the list from
// which he takes one:
//     RelayChoice relay{"go_MultipleReward"};
//     relay.Bind(this, &GUI_X::Refresh);             // in OnBuilt
//     relay.Offer(RelayAttacksOf(march), kind);      // nothing for what can't be repeated
//     SendHandle::…({.relayActionKIND = relay.Kind()});
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/ObjID.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"

namespace game {

struct FieldDeparture;

struct RelayAttacks {
    struct Option {
        std::int32_t kind = 0;  // 0: once
        int count = 1;
        std::string name = {}, lock = {};  // lock: why he can't yet
        bool isLocked = false;
        bool isChosen = false;
    };
    std::vector<Option> options;  // empty: there is no choice
    std::string refusal;          // why he can't have any of them against this target; empty: he can
    bool isUsable = true;
    std::string_view onText, offText;  // of a toast, with the count
    int newbieTipSeconds = 0;          // 0: he needs no hint how to get there
    ObjID moreBy;                      // what would add to the counts; empty: nothing

    const Option* Find(std::int32_t kind) const;
};
RelayAttacks RelayAttacksOf(const FieldDeparture& march);

class RelayChoice : WindowPart {
public:
    class Block : public UISheetBlock<RelayAttacks::Option> {
    public:
        Bound<Label> lblName{"lblName"};
        Bound<SceneObject> goSelected{"goSelected"}, goLocked{"goLocked"};

    protected:
        void OnUpdatedBlock(const RelayAttacks::Option& option) override;
    };
    struct Part {
        Bound<SceneObject> go_MultipleRewardList{"go_MultipleRewardList"};
        Bound<UIButtonEx> btn_MultipleOptionListOpen{"go_MultipleRewardList/btn_MultipleOptionListOpen"};
        Bound<Label> lbl_MultilpleBattleReward{"go_MultipleRewardList/lbl_MultilpleBattleReward"};
        Bound<UISheet> sheet_MultipleOption{"go_MultipleRewardList/sheet_MultipleOption"};
        Bound<SceneObject> go_MultipleRewardLocked{"go_MultipleRewardLocked"};
        Bound<UIButtonEx> btn_MultipleReward{"go_MultipleRewardLocked/btn_MultipleReward"};
        Bound<Label> lbl_MultipleBattleLocked{"go_MultipleRewardLocked/lbl_MultipleBattleLocked"};
        Bound<SceneObject> go_MultipleOptionBuffToolTip{"go_MultipleOptionBuffToolTip"};
        Bound<UIButtonEx> btn_MultipleOptionBuffToolTip{"go_MultipleOptionBuffToolTip/btn"};
    };
    explicit RelayChoice(const char* name) : m_part(name) {}
    template <class D>
    void Bind(D* window, void (D::*onChosen)(), void (D::*onWantsMore)(const ObjID& by)) {
        BindControls(*window);
        m_onChosen = {window, onChosen};
        m_onWantsMore = {window, onWantsMore};
    }
    void Offer(RelayAttacks attacks, std::int32_t kind);  // one that he can't have becomes the least that he can
    std::int32_t Kind() const { return m_kind; }
    bool CanChoose() const { return m_attacks.isUsable && !m_attacks.options.empty(); }
    Part* operator->() const { return &*m_part; }

private:
    void BindControls(GUIDisplay& window);
    void Show();
    void OnClickLocked();
    void OnClickOption(const RelayAttacks::Option& option);
    Routine ShowHints();

    BoundGroup<Part> m_part;
    Ref<GUIDisplay> m_window;
    Callable<void()> m_onChosen;
    Callable<void(const ObjID&)> m_onWantsMore;
    RelayAttacks m_attacks;
    std::int32_t m_kind = 0;
    bool m_isListOpen = false;
    int m_toast = 0;
    RoutineHandle m_hints;
};

}  // namespace game
