/*
 * Shows rewards in pages of at most 15 tiles that pop up in turn and then fly to the bag, or
 * upward if there is no open menu bar. Play cuts the rewards into pages, Start launches one
 * coroutine for each reward of a page, and the coroutine that finishes last starts the next page
 * or closes the display. m_flying counts the rewards under way and holds back the queue, and used
 * tiles return to m_free.
 */
#include "ui/items/RewardFlights.h"

#include "engine/Tween.h"
#include "ui/main/GUI_MainRightMenuBar.h"
#include "ui/system/GUIScene.h"

namespace game {

static constexpr int kPage = RewardFlights::kColumns * RewardFlights::kRows;
static constexpr float kStep = 0.1f;  // seconds between two rewards

RewardFlights::Place RewardFlights::PlaceOf(int index, int count, bool oneByOne) {
    constexpr float kSize = 120;
    const int row = index / kColumns, column = index % kColumns;
    const int inRow = std::min(kColumns, count - row * kColumns);
    // This is a fraction, not a whole row. With 7 rewards it is 6 / 5 / 2 = 0.6, so the two rows
    // lie at y = 12 and y = -108, and the 2 tiles of the second row at x = -60 and x = 60.
    const float middle = static_cast<float>(count - 1) / kColumns / 2;
    Place place{.position = {kSize * (static_cast<float>(column) - static_cast<float>(inRow - 1) / 2),
                             kSize * (middle - static_cast<float>(row) - 0.5f), 0},
                .shown = kStep * static_cast<float>(index)};
    // Rewards leave row by row, each row from its last reward to its first, or all together.
    const float all = kStep * static_cast<float>(count);
    // With 7 rewards, one by one, the first row leaves from 1.0 s (column 4) to 1.4 s (column 0),
    // the second at 1.5 s and 1.6 s. Together, all 7 leave at 0.7 + 1.2 = 1.9 s.
    place.leaves = oneByOne ? all + 0.3f + kStep * static_cast<float>(kColumns * row + inRow - 1 - column) : all + 1.2f;
    return place;
}

void RewardFlights::Play(GUIDisplay& display, const std::vector<ObjID>& rewards, const RewardFlight& flight) {
    m_display = display;
    const List<ObjID> all = rewards;
    for (std::size_t from = 0; from < all.size(); from += kPage) {
        const List<ObjID> page = all.subspan(from, std::min<std::size_t>(kPage, all.size() - from));
        m_waiting.push_back({{page.begin(), page.end()}, flight});
        if (!flight.immediately) continue;
        // Fly takes its arguments by value, so the page can be dropped from the queue while its
        // rewards still fly.
        Start(m_waiting.back(), kStep * static_cast<float>(from / kPage));
        m_waiting.pop_back();
    }
    StartNext();
}

void RewardFlights::StartNext() {
    if (m_flying > 0) return;
    // Play without rewards gets here too if nothing flies or waits, and closes the display at
    // once.
    if (m_waiting.empty()) return m_display->Close();
    const Page page = std::move(m_waiting.front());
    m_waiting.pop_front();
    Start(page, 0);
}
void RewardFlights::Start(const Page& page, float delay) {
    const int count = static_cast<int>(page.rewards.size());
    for (int i = 0; i < count; ++i) {
        Place place = PlaceOf(i, count, page.flight.oneByOne);
        const float later = delay + page.flight.startInterval;
        place.shown += later;
        if (!page.flight.oneByOne) place.leaves += later;
        ++m_flying;
        m_display->run(Fly(page.rewards[static_cast<std::size_t>(i)], place, page.flight));
    }
}

GUI_ItemSlotWrapper& RewardFlights::TakeTile() {
    if (m_free.empty()) return (new SceneObject("reward", m_root))->add<GUI_ItemSlotWrapper>();
    const Ref<GUI_ItemSlotWrapper> tile = m_free.back();
    m_free.pop_back();
    return *tile;
}

// The menu bar with the bag that rewards fly to. Null: they fly off upward.
static GUI_MainRightMenuBar* FindOpenBar() {
    auto* const bar = GUIScene::Instance()->GetDisplay<GUI_MainRightMenuBar>();
    return bar && bar->IsOpened() ? bar : nullptr;
}

Routine RewardFlights::Fly(ObjID reward, Place place, RewardFlight flight) {
    constexpr double kUp = 0.3, kToBag = 0.5, kIntoBag = 0.1;
    constexpr float kLeastHold = 1;  // seconds; for rewards that leave together
    co_await seconds(place.shown);
    GUI_ItemSlotWrapper& tile = TakeTile();
    SceneObject& object = tile.object();
    object.localPosition = place.position;
    // A reused tile that flew into the bag was left at scale 0.
    object.localScale = Vec3(1);
    object.setActive(true);
    tile.SLOT().Make(reward);
    tile.SLOT().SetCollider(false);
    if (flight.onShown) {
        flight.onShown();
        // m_flying isn't lowered here, so waiting pages don't start and StartNext doesn't close
        // the display until Clear resets the count.
        co_return;  // the reward stays until the window is closed
    }
    const Ref<GUI_MainRightMenuBar> bar = FindOpenBar();
    const float hold = std::max(place.leaves - place.shown, bar || flight.oneByOne ? 0 : kLeastHold);
    co_await seconds(hold);
    if (bar) {
        const auto& bag = bar->GetShortCutSlot(GUI_MainRightMenuBar::eCategory::Inventory);
        moveLocal(&object, m_root->toLocal(bag.goRoot->position()), kToBag).ease(Ease::InExpo);
        co_await seconds(kToBag);
        if (bar) bar->PlayInventoryInsertAnimation();
        scaleTo(&object, Vec3(0), kIntoBag).ease(Ease::OutExpo);
        co_await seconds(kIntoBag);
    } else {
        moveLocal(&object, place.position + Vec3(0, 600, 0), kUp).ease(Ease::InCubic);
        co_await seconds(kUp);
    }
    object.setActive(false);
    // The tile is given back before StartNext, so that the next page can already take it.
    m_free.emplace_back(tile);
    --m_flying;
    StartNext();
}

void RewardFlights::Clear() {
    m_waiting.clear();
    m_free.clear();
    m_flying = 0;
    // The loop runs over a copy of the list, so destroying a tile can't disturb it.
    for (SceneObject* const tile : std::vector(m_root->children())) destroy(*tile);
}

}  // namespace game
