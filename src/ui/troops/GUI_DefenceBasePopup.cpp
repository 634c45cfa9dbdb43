/*
 * Edits the base's defence deck locally and sends all places to the server together. Three decks
 * carry the state: m_deck is what the player sees and changes, m_saved is the server's deck as
 * last read, and m_sent is what Save last sent until the answer replaces it. Clicks change m_deck
 * and draw again, Save sends Changes(), and OnSaved reads the server's deck anew. ConfirmToClose
 * compares the decks to find edits that would be lost.
 */
#include "ui/troops/GUI_DefenceBasePopup.h"

#include <algorithm>
#include <tuple>

#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/CUserBattlePower.h"
#include "model/troops/SquadContainer.h"
#include "net/proto/GS_SQUAD.h"
#include "requests/Troops.h"

namespace game {

static Ptr<const HeroObj> FindHero(const ObjID& id) {  // null: the hero has no squad
    const auto hero = User::HeroContainer().GetData(id);
    return hero && User::SquadContainer().GetData(hero->SquadID) ? hero : nullptr;
}

void GUI_DefenceBasePopup::OnBuilt() {
    using Me = GUI_DefenceBasePopup;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_HERO, ID::DATA_BASE_INFO_USER_TIMEDTASK});
    BindSheetEvent(sheetDeck, eSheetEvent::ItemClicked, &Me::OnClickPlaced);
    BindSheetEvent(sheetRemain, eSheetEvent::ItemClicked, &Me::OnClickOther);
    BindControlEvent(btnSave, &Me::Save);
    BindControlEvent(btnSort, &Me::OnClickSort);
    m_closeButtons.push_back(btnClose);
    ReceivePacket(&Me::OnSaved);
    Every(1s, &Me::Tick);
}
void GUI_DefenceBasePopup::OnOpened(const Param&) {
    m_sort = {};
    // All three start equal, so closing without an edit asks nothing, and the first Changes()
    // knows which squads already have places.
    m_deck = m_saved = m_sent = Saved();
}
void GUI_DefenceBasePopup::OnRefreshed(const Param&, bool) {
    sheetDeck->SetViewPositionToItemAt(0);
    sheetRemain->SetViewPositionToItemAt(0);
}

// The deck as the server has it. The hero camp decides how many places there are.
GUI_DefenceBasePopup::Deck GUI_DefenceBasePopup::Saved() {
    const auto camp = User::BuildingContainer().FindBuilding(eBuildingKind::HEROCAMP);
    const BuildingRow* const step = camp ? camp->GetQDT() : nullptr;
    if (!step) return {};
    const std::int64_t places = ObjIDAnalyzer::FindValueInProperties(
        step->Properties, EnumBuffCategory::CapacityJoinDefense, EnumCategory::Squad);
    // A negative number would become a huge size in the cast, so it counts as no places.
    Deck deck(static_cast<std::size_t>(std::max<std::int64_t>(places, 0)));
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        const auto squad = User::SquadContainer().GetData(hero->SquadID);
        // DefenceSlot counts from 1 and the deck from 0, so slot 3 goes to index 2. Slot 0 means
        // no place: subtracting 1 from the unsigned 0 wraps to the largest value, which the next
        // check rejects together with slots beyond the deck. A hero without a squad gets
        // deck.size() and is rejected in the same way.
        const auto place = squad ? static_cast<std::size_t>(squad->DefenceSlot) - 1 : deck.size();
        if (place < deck.size()) deck[place] = id;
    }
    return deck;
}

// Makes the row for both sheets. A null hero gives a dimmed free place, and slot 0 marks a hero
// outside the deck.
static GUI_DefenceBasePopup::Row RowOf(const Ptr<const HeroObj>& hero, int slot) {
    GUI_DefenceBasePopup::Row row{.hero = hero, .slot = slot};
    if (!hero) {
        row.dimmed = true;
        return row;
    }
    row.use = Util::MakeUserHeroUseState({.HeroID = hero->MyObjID,
                                          .IsCheckHeroState = true,
                                          .IsCheckFieldTask = true,
                                          .CheckHostID = User::Instance().IsleObjID});
    const auto squad = User::SquadContainer().GetData(hero->SquadID);
    row.points = squad ? squad->GetControlPoint() : 0;
    const bool isElsewhere = row.use.Flag & EnumHeroUseStateFlag::Host_Other;
    // Being at another host dims a hero anywhere. Outside the deck, having no command points or
    // any use flag dims him too, and OnClickOther ignores dimmed rows. A placed hero who is merely
    // busy stays bright.
    row.dimmed = isElsewhere || (slot == 0 && (row.points < 1 || row.use.Flag != 0));
    return row;
}

void GUI_DefenceBasePopup::ShowAll() {
    std::vector<Row> deck, others;
    std::vector<ObjID> squads;
    for (std::size_t i = 0; i < m_deck.size(); ++i) {
        // A hero who has lost his squad since he was placed is taken out of m_deck itself, not
        // just hidden, so his place can be filled again and isn't sent.
        if (!FindHero(m_deck[i])) m_deck[i] = {};
        const auto hero = User::HeroContainer().GetData(m_deck[i]);
        deck.push_back(RowOf(hero, static_cast<int>(i) + 1));
        if (hero) squads.push_back(hero->SquadID);
    }
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        const bool isPlaced = std::ranges::find(m_deck, id) != m_deck.end();
        if (!isPlaced && hero->GetQDTDEFAULT() && FindHero(id)) others.push_back(RowOf(hero, 0));
    }
    std::ranges::stable_sort(others, {}, [&](const Row& row) {
        // State 0 is a hero with units and no use flag, 1 is the same without units, and 2 is a
        // hero with any use flag.
        const int state = row.use.Flag != 0 ? 2 : row.points == 0;
        const bool isOther = m_sort != SquadSort::Level && row.hero->GetUnitType() != Preferred(m_sort);
        // Tuples compare from left to right, and the minus signs put higher levels and grades
        // first. Unused heroes with units at levels 20 and 15 start with (0, false, -20) and (0,
        // false, -15), so level 20 leads, while a level 50 hero in use starts with 2 and follows
        // both. Sorting by level leaves isOther false for everyone.
        return std::tuple(state, isOther, -row.hero->Level, -row.hero->GradeLevel, row.hero->Kind());
    });
    lblDeckState->text = Util::TextFormat("COMMON_UI_BASEDEFENSE_HERO_COUNT2", squads.size(), m_deck.size());
    lblDeckBattlePower->text =
        Util::MakeAmountString(CUserBattlePower::CalcSquadsDepartureBattlePower(squads), {.fullset = true});
    lblRemainCount->text = Util::MakeAmountString(static_cast<std::int64_t>(others.size()), {.fullset = true});
    lbl_alignBtn->text = SquadSortName(m_sort);
    sheetDeck->SetItems<Block>(std::move(deck));
    sheetRemain->SetItems<Block>(std::move(others));
}
void GUI_DefenceBasePopup::ShowOthersAnew() {  // from the top, because another hero may be first now
    ShowAll();
    sheetRemain->SetViewPositionToItemAt(0);
}
// Updates how long heroes stay in hospital or in prison.
void GUI_DefenceBasePopup::Tick() {
    // Only rows with an end time change by themselves, so a sheet without one isn't drawn again
    // each second.
    const auto waits = [](const Row* row) { return row->use.TimedTaskEndTime.has_value(); };
    for (UISheet* const sheet : {sheetDeck.get(), sheetRemain.get()}) {
        if (std::ranges::any_of(sheet->GetAllItemDatas<Row>(), waits)) sheet->UpdateItemsInViewport();
    }
}

void GUI_DefenceBasePopup::Block::OnUpdatedBlock(const Row& row) {
    Show(goSlotParent, row.hero != nullptr);
    Show(spriteDimmed, row.dimmed);
    spriteBG->grayscale = !row.hero;
    lblName->text = row.hero ? Util::GetNameFrom(row.hero->MyObjID) : std::string();
    lblCP->text = std::to_string(row.points) + "/" + std::to_string(row.hero ? row.hero->GetMaxCommandPoint() : 0);
    if (row.hero) heroSlot->Show(*row.hero, {.use = row.use});
}

void GUI_DefenceBasePopup::OnClickPlaced(Row& row) {
    if (!row.hero) return;
    // Row slots count from 1, so the place in m_deck is one less.
    m_deck[static_cast<std::size_t>(row.slot) - 1] = {};
    ShowOthersAnew();
}
void GUI_DefenceBasePopup::OnClickOther(Row& row) {
    // An empty id marks a free place, so this finds the first one. In a full deck nothing is found
    // and the touch does nothing.
    const auto place = std::ranges::find(m_deck, ObjID());
    if (row.dimmed || place == m_deck.end()) return;
    *place = row.hero->MyObjID;
    ShowOthersAnew();
}
void GUI_DefenceBasePopup::OnClickSort() {
    m_sort = Next(m_sort);
    ShowOthersAnew();
}

// Squads that have left the deck are sent, too, with place 0, and before newcomers, who may have taken their places.
HashMap<ObjID, std::int32_t> GUI_DefenceBasePopup::Changes() const {
    // Everyone who was placed starts at 0, and those still in the deck then overwrite it. If A and
    // B were saved at places 1 and 2 and the deck now holds just B at place 1, the result is A 0
    // and B 1.
    HashMap<ObjID, std::int32_t> slots;
    for (const Deck* const deck : {&m_saved, &m_sent}) {  // the server may have m_sent already
        for (const ObjID& id : *deck) {
            if (const auto hero = User::HeroContainer().GetData(id)) slots[hero->SquadID] = 0;
        }
    }
    for (std::size_t i = 0; i < m_deck.size(); ++i) {
        const auto hero = User::HeroContainer().GetData(m_deck[i]);
        if (hero) slots[hero->SquadID] = static_cast<std::int32_t>(i) + 1;
    }
    return slots;
}
void GUI_DefenceBasePopup::Save() {
    // m_sent changes only if AskOnce accepts the request, because it must match what the awaited
    // answer is about.
    if (AskOnce<proto::GS_SQUAD_DEFENCE_ACK>(SendHandle::SendGS_SQUAD_DEFENCE_REQ, Changes())) m_sent = m_deck;
}
void GUI_DefenceBasePopup::OnSaved(const proto::GS_SQUAD_DEFENCE_ACK&) {
    ToastMessage::Show(Util::Text("COMMON_UI_TOAST_DEFENSE_SAVE"));
    // Compared before m_sent is overwritten in the next step. If the player edited the deck while
    // the answer was on its way, those edits stay in m_deck; otherwise it takes over the server's
    // deck.
    const bool hasGoneOn = m_deck != m_sent;
    m_saved = m_sent = Saved();
    if (!hasGoneOn) m_deck = m_saved;
    ShowOthersAnew();
}

bool GUI_DefenceBasePopup::ConfirmToClose(const Button* pressed) {
    // While an answer is awaited, the deck that was sent counts as saved, so closing right after
    // Save raises no question.
    if (m_deck == (IsAsking<proto::GS_SQUAD_DEFENCE_ACK>() ? m_sent : m_saved))
        return PopupDisplay::ConfirmToClose(pressed);
    MessageBox::Show(Util::Text("COMMON_UI_POPUP_DEFENSE_NAME"), Util::Text("COMMON_UI_POPUP_DEFENSE_DESC"),
                     MessageBox::OkCancel, {*this, [this](const MessageBox::Feedback& answer) {
                                                if (answer.touchSpace) return;  // a touch beside the question
                                                // Both answers close the popup, but only Yes sends
                                                // the edits first. Close() doesn't wait for the
                                                // server's answer.
                                                if (answer.Yes()) SendHandle::SendGS_SQUAD_DEFENCE_REQ(Changes());
                                                Close();
                                            }});
    // Keeps the popup open for now; the answer to the question closes it later.
    return false;
}

static const Named<GUI_DefenceBasePopup> s_named;

}  // namespace game
