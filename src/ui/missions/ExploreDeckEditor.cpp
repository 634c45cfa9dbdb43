/*
 * Lets the player put together an exploration deck from a sorted list of heroes, by tapping,
 * filling automatically or dragging between places. Bind connects the controls once, then Edit
 * opens the editor on a copy of the deck. Changes by tap or button go through Change, which
 * redraws the list and the places. Confirming hands the edited copy to m_done, closing hands over
 * nullptr, and End puts away the editor in both cases.
 */
#include "ui/missions/ExploreDeckEditor.h"

#include <algorithm>
#include <array>

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Camera.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroUse.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"

namespace game {

void ExploreDeckEditor::Bind(GUIDisplay& window, Done done) {
    m_window = window;
    m_done = std::move(done);
    ListenToRows<Officer>(window, sheet_OfficerList, eSheetEvent::ItemClicked,
                          [this](Officer& officer) { OnClickOfficer(officer); });
    ListenToRows<Order>(window, sheet_OfficerSort, eSheetEvent::ItemClicked,
                        [this](Order& order) { OnClickOrder(order); });
    Listen(window, btn_OfficerClose, [this] {
        End();
        m_done(nullptr);
    });
    Listen(window, btn_Confirm, [this] { OnConfirm(); });
    Listen(window, btn_Auto, [this] { OnClickAuto(); });
    Listen(window, btn_changeLeader, [this] { OnChangeLeader(); });
    Listen(window, btn_Sorting, [this] { ShowOrders(!sheet_OfficerSort->active()); });
    End();
}
void ExploreDeckEditor::Edit(const ExploreDeck& deck) {
    m_deck = deck;
    m_sort = BattlePower;
    obj_Root->setActive(true);
    ShowOrders(false);
    Show();
    sheet_OfficerList->SetViewPositionToItemAt(0);
}
// Also breaks off a drag. With m_lifted at -1, a release that arrives afterwards does nothing in
// Drop.
void ExploreDeckEditor::End() {
    m_following.stop();
    m_lifted = -1;
    Obj_Swap->setActive(false);
    ShowOrders(false);
    obj_Root->setActive(false);
}
void ExploreDeckEditor::OnConfirm() {
    // If the leader has no squad, the first hero with one takes the lead: with place 0 empty, 1
    // without a squad and 2 with one, it is place 2. If nobody has a squad, the leader stays.
    for (int place = 0; m_deck.LeaderSquad().IsEmpty() && place < ExploreDeck::kPlaces; ++place) {
        if (m_deck.At(place) && !m_deck.At(place)->SquadID.IsEmpty()) m_deck.SetLeader(place);
    }
    End();
    // The pointer leads to the editor's own copy, which the next Edit overwrites, so the receiver
    // must copy what it wants to keep.
    m_done(&m_deck);
}
void ExploreDeckEditor::Change(const std::function<void(ExploreDeck&)>& change) {
    change(m_deck);
    Show();
}
void ExploreDeckEditor::Show() {
    if (!IsOpen()) return;
    lbl_Auto->text = Util::Text(m_deck.IsFull() ? "BASE_UI_SQUADEDIT_CANCEL" : "BASE_UI_SQUADEDIT_AUTO");
    ShowOfficers();
    ShowPlaces();
}

// Heroes to choose from

void ExploreDeckEditor::ShowOfficers() {
    // Sorts by the chosen order first, then by all others.
    const auto rank = [this](const Hero& hero) {
        const int position = static_cast<int>(hero->GetQDTDEFAULT()->ExplorePosType);
        // Smaller keys come first, so values that should start with the highest are negated. The
        // remainders bring another position to the front: of 1, 2 and 3, the plain number puts 1
        // first, the remainder by 2 puts 2 first and the remainder by 3 puts 3 first.
        std::array<double, 7> keys = {
            -hero->GetExplorBattlePower(),    -static_cast<double>(hero->Level), -ThirdKey(*hero),
            static_cast<double>(position),    static_cast<double>(position % 2), static_cast<double>(position % 3),
            static_cast<double>(hero->Kind())};
        // Moves the chosen key to the front and keeps the order of the others: with m_sort 3 the
        // keys run 3, 0, 1, 2, 4, 5, 6. The values of Sort must therefore match the positions in
        // the array.
        std::rotate(keys.begin(), keys.begin() + m_sort, keys.begin() + m_sort + 1);
        return keys;
    };
    std::vector<Hero> heroes;
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        // Must come before sorting, because rank uses GetQDTDEFAULT without a check.
        if (hero->GetQDTDEFAULT() && Util::CanUseSuppressionBattleHero(*hero)) heroes.push_back(hero);
    }
    std::ranges::sort(heroes, {}, rank);
    std::vector<Officer> rows;
    for (const Hero& hero : heroes) {
        const int place = m_deck.PlaceOf(hero->Kind());
        // A hero who is being dragged appears as not chosen until he is dropped.
        rows.push_back({{ObjID(EnumCategory::Hero, hero->Kind())}, hero, place >= 0 && place != m_lifted});
    }
    sheet_OfficerList->ShowItems<OfficerBlock>(std::move(rows), [](const Officer& row) { return row.hero->Kind(); });
}
void ExploreDeckEditor::OfficerBlock::OnUpdatedBlock(const Officer& officer) {
    slot->Show(*officer.hero, {.icon = HeroSlotOptions::Icon::ExplorePosition});
    (*slot)->SetChecked(officer.isChosen);
}
void ExploreDeckEditor::OnClickOfficer(const Officer& officer) {
    Change([hero = officer.hero](ExploreDeck& deck) { deck.Toggle(hero); });
}
void ExploreDeckEditor::OnClickAuto() {
    // Uses the same condition as the button's label in Show, so the two must change together.
    Change([](ExploreDeck& deck) { deck.IsFull() ? deck.Clear() : deck.Fill(); });
}

static std::string_view NameOf(ExploreDeckEditor::Sort sort) {
    // Indexed by Sort, so a new order needs its name here and its key in ShowOfficers at the same
    // position.
    static constexpr std::string_view kNames[] = {"COMMON_UI_BUTTON_SORT_BATTLEPOWER", "COMMON_UI_BUTTON_SORT_LEVEL",
                                                  "COMMON_UI_BUTTON_SORT_RARE",        "COMMON_UI_BUTTON_SORT_TANKER",
                                                  "COMMON_UI_BUTTON_SORT_DEALER",      "COMMON_UI_BUTTON_SORT_NUKER"};
    return kNames[sort];
}
void ExploreDeckEditor::ShowOrders(bool shown) {
    lbl_Sorting->text = Util::Text(NameOf(m_sort));
    // Needs the namespace, since the member Show would otherwise hide the function.
    game::Show(sheet_OfficerSort, shown);
    std::vector<Order> orders;
    for (int sort = BattlePower; sort <= Nuker; ++sort) orders.push_back({static_cast<Sort>(sort), sort == m_sort});
    sheet_OfficerSort->ShowItems<OrderBlock>(std::move(orders), &Order::sort);
}
void ExploreDeckEditor::OrderBlock::OnUpdatedBlock(const Order& order) {
    lbl_sorting_list->text = Util::Text(NameOf(order.sort));
    obj_Selected->setActive(order.isSelected);
}
void ExploreDeckEditor::OnClickOrder(const Order& order) {
    m_sort = order.sort;
    // m_sort has to be set before this, as the label and the mark in the list are taken from it.
    ShowOrders(false);
    ShowOfficers();
}

// The places of the deck

void ExploreDeckEditor::BindPlace(HeldButton& button, int place) {
    // Keeps taps and holds on an empty place from getting through; OnTap and Lift rely on it and
    // don't check for a hero themselves. Release isn't filtered, because Drop checks m_lifted.
    const auto ifTaken = [this, place](void (ExploreDeckEditor::*answer)(int)) {
        return [this, place, answer] {
            if (m_deck.At(place)) (this->*answer)(place);
        };
    };
    button.Bind(*m_window, {.tapped = ifTaken(&ExploreDeckEditor::OnTap),
                            .held = ifTaken(&ExploreDeckEditor::Lift),
                            .released = [this] { Drop(); }});
}
void ExploreDeckEditor::OnTap(int place) {
    Change([place](ExploreDeck& deck) { deck.Toggle(deck.At(place)); });
}
const ExploreDeckEditor::Hero& ExploreDeckEditor::Shown(int place) const {
    // Static, so that the returned reference stays valid after the call.
    static const Hero none;
    return place == m_lifted ? none : m_deck.At(place);
}
void ExploreDeckEditor::Lift(int place) {
    const HeroObj& hero = *m_deck.At(place);
    // Leaves m_lifted at -1, so the release that follows has no effect.
    if (!hero.GetQDTDEFAULT() || !hero.GetQDTGRADE()) return;
    ShowDragged(hero, place == m_deck.LeaderPlace());
    Obj_Swap->setActive(true);
    // Set before Show, which draws the place as empty from it. The deck itself stays unchanged
    // until Drop.
    m_lifted = place;
    m_following = m_window->run(FollowFinger());
    Show();
}
Routine ExploreDeckEditor::FollowFinger() {
    // Runs once per frame until End or Drop stops it; a frame without a camera leaves the picture
    // where it is.
    for (;; co_await nextFrame()) {
        const Camera* const camera = GUIScene::Instance()->Workspace()->MainCamera();
        if (camera) Obj_Swap->setPosition(camera->screenToWorld(Vec3(pointerPosition(), 0)));
    }
}
void ExploreDeckEditor::Drop() {
    if (m_lifted < 0) return;
    const SceneObject* const under = UiCamera::currentTouch ? UiCamera::currentTouch->current.get() : nullptr;
    // Cleared before Show, so that the hero is drawn in a place again.
    const int from = std::exchange(m_lifted, -1);
    m_following.stop();
    Obj_Swap->setActive(false);
    // Looks for the place that the touched object belongs to. If the finger is over something else
    // or nothing, no swap happens and the hero returns to his old place.
    for (int place = 0; under && place < ExploreDeck::kPlaces; ++place) {
        if (under->isUnder(PlaceObject(place))) m_deck.Swap(from, place);
    }
    Show();
}

}  // namespace game
