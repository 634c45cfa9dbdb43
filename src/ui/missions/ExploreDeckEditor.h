// Lets the player choose the heroes who fight in a stage of the explore battles. It edits a copy of the deck, so that
// he can still cancel. A touch puts a hero in or out; holding and dragging moves a hero to another place.
//     BoundGroup<SuppressionDeckEditor> editor{"obj_Officer"};
//     editor->Bind(*this, [this](const ExploreDeck* deck) { … });  // in OnBuilt; null: the player has cancelled
//     editor->Edit(m_deck);
// The places of the deck look different in each window, so a class derived from this one draws them.
#pragma once
#include "model/missions/ExploreDeck.h"
#include "ui/controls/HeldButton.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"

namespace game {

class ExploreDeckEditor : protected WindowPart {
public:
    using Hero = ExploreDeck::Hero;
    using Done = std::function<void(const ExploreDeck* deck)>;
    enum Sort { BattlePower, Level, Third, Tanker, Dealer, Nuker, Kind };  // ThirdKey defines what Third sorts by

    struct Officer : TutorialSheetItem {
        Hero hero;
        bool isChosen = false;
        bool operator==(const Officer&) const = default;
    };
    class OfficerBlock final : public UISheetBlock<Officer> {
    public:
        static constexpr const char* OBJECTID = "hero_block";
        BoundGroup<HeroSlot> slot{"HeroSlot"};

    protected:
        void OnUpdatedBlock(const Officer& officer) override;
    };
    struct Order {
        Sort sort{};
        bool isSelected = false;
        bool operator==(const Order&) const = default;
    };
    class OrderBlock final : public UISheetBlock<Order> {
    public:
        Bound<Label> lbl_sorting_list{"lbl_sorting_list"};
        Bound<SceneObject> obj_Selected{"obj_Selected"};

    protected:
        void OnUpdatedBlock(const Order& order) override;
    };

    virtual ~ExploreDeckEditor() = default;
    virtual void Bind(GUIDisplay& window, Done done);
    virtual void Edit(const ExploreDeck& deck);
    virtual void End();
    void Show();  // redraws the editor if it is open; heroes may have changed
    bool IsOpen() const { return obj_Root->active(); }
    const ExploreDeck& Deck() const { return m_deck; }

    Bound<SceneObject> obj_Root{""};
    Bound<UIButtonEx> btn_OfficerClose{"btn_OfficerClose"}, btn_Confirm{"btn_Confirm"}, btn_Auto{"btn_Auto"},
        btn_changeLeader{"btn_changeLeader"}, btn_Sorting{"btn_Sorting"};
    Bound<Label> lbl_Auto{"btn_Auto/lbl_Auto"}, lbl_Sorting{"btn_Sorting/lbl_Sorting"};
    Bound<UISheet> sheet_OfficerList{"sheet_OfficerList"}, sheet_OfficerSort{"sheet_OfficerSort"};
    Bound<SceneObject> Obj_Swap{"Obj_Swap"};  // the hero who is dragged

protected:
    void BindPlace(HeldButton& button, int place);
    void Change(const std::function<void(ExploreDeck&)>& change);
    const Hero& Shown(int place) const;  // null while the hero there is dragged
    GUIDisplay& Window() const { return *m_window; }

    virtual void ShowPlaces() = 0;
    virtual const SceneObject& PlaceObject(int place) const = 0;
    virtual void ShowDragged(const HeroObj& hero, bool isLeader) = 0;
    virtual void OnTap(int place);
    virtual void OnChangeLeader() {}
    virtual double ThirdKey(const HeroObj& hero) const = 0;

private:
    void ShowOfficers();
    void ShowOrders(bool shown);
    void OnClickOfficer(const Officer& officer);
    void OnClickOrder(const Order& order);
    void OnClickAuto();
    void OnConfirm();
    void Lift(int place);
    Routine FollowFinger();
    void Drop();

    Ref<GUIDisplay> m_window;
    Done m_done;
    ExploreDeck m_deck;
    Sort m_sort{};
    int m_lifted = -1;  // the place of the hero who is dragged
    RoutineHandle m_following;
};

}  // namespace game
