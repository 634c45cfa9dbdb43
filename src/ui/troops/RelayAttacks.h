// A troop may fight the same target several times before it comes home. RelayAttacks has the player's options, and
// RelayChoice is the list to choose from:
//     RelayChoice relay{"go_MultipleReward"};
//     relay.Bind(this, &GUI_X::Refresh, &GUI_X::OnWantsMoreBattles);  // in OnBuilt
//     relay.Offer(RelayAttacksOf(march), kind);  // hidden if the fight can't be repeated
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
        std::int32_t kind = 0;  // 0: fight once
        int count = 1;
        std::string name = {}, lock = {};  // lock: why the option is locked
        bool isLocked = false;
        bool isChosen = false;
    };
    std::vector<Option> options;  // empty: there is no choice
    std::string refusal;          // why the player can't fight this target several times; empty: it is possible
    bool isUsable = true;
    std::string_view onText, offText;  // toast texts, with a place for the count
    int newbieTipSeconds = 0;          // how long new players see a hint; 0: no hint
    ObjID moreBy;                      // the requirement that would raise the counts; empty: none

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
    void Offer(RelayAttacks attacks, std::int32_t kind);  // an unavailable kind becomes the smallest available one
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
