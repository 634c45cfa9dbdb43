/*
 * Plays the opening of a box and then reveals its rewards tile by tile, in pages. A refresh with a
 * parameter restarts one routine, OpenBox, which orders the rewards, waits out the animation and
 * runs Reveal for one reward after another. The routine and the buttons work together through
 * m_step: between pages the routine sets Waits and goes on once a click has changed it, and the
 * buttons close the popup only at Done. Tiles are cloned on first use and kept, so a restart and a
 * page turn both hide them first.
 */
#include "ui/items/GUI_BoxOpen.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_PACKAGE_INFO.h"
#include "data/tables/CLIENT_SPRITE_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "engine/Named.h"
#include "events/jobs/HeroJobs.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/InventoryContainer.h"
#include "ui/items/ItemUses.h"
#include "ui/player/DetailWindows.h"
#include "ui/slots/RewardSplendour.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

enum BoxCategory { kOfHeroPieces = 1, kOfEquipment = 2 };

void GUI_BoxOpen::OnBuilt() {
    NeedParam(m_param);
    BindControlEvent(btn_Config, &GUI_BoxOpen::OnClickNext);
    BindControlEvent(btn_CheckBox, &GUI_BoxOpen::OnClickDone);
    // The template itself stays hidden; Reveal clones it and switches on the clones.
    root_Effect->object().setActive(false);
}
void GUI_BoxOpen::OnRefreshed(const Param& param, bool) {
    if (!param) return;
    // The old routine must stop before the tiles are hidden, or it would go on filling the same
    // tiles as the new one.
    m_opening.stop();
    HideTiles();
    m_opening = run(OpenBox());
}
void GUI_BoxOpen::OnClosed(bool) {
    m_opening.stop();
    HideTiles();
    Util::CloseToolTip();
    // The player hasn't waited for these heroes.
    PresentHeroes(m_param.rewards);
    PresentHeroes(m_param.luckyRewards);
}

// The box's contents

static const CLIENT_PACKAGE_INFO::tagTABLE* LookOf(const ObjID& package) {
    return CLIENT_PACKAGE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(package.KIND()));
}
static bool IsEquipment(const ObjID& reward) {
    return reward.Category() == EnumCategory::Equipment;
}
static std::int64_t LevelOf(const ObjID& equipment) {
    const auto piece = User::EquipInventoryContainer().GetData(equipment);
    // A piece that isn't in the inventory counts as level -1, which is below level 0.
    return piece ? piece->Level : -1;
}
std::vector<GUI_BoxOpen::Reward> GUI_BoxOpen::Rewards() const {
    const auto* const look = LookOf(m_param.package);
    const bool ofEquipment = look && look->BoxCategory == kOfEquipment;
    std::vector<Reward> rewards;
    for (const ObjID& reward : m_param.luckyRewards) rewards.push_back({reward, true});
    for (const ObjID& reward : m_param.rewards) {
        const auto least = COMMON_PACKAGE_INFO::Instance().GetNoticeLimitLevel(
            static_cast<std::int64_t>(m_param.package.KIND()), reward.ContentID());
        // A lucky reward is great in any box, an ordinary one only if it is equipment from an
        // equipment box and has reached the notice level. If that level is 20, a piece of level 20
        // is great and one of level 19 isn't.
        rewards.push_back({reward, ofEquipment && IsEquipment(reward) && LevelOf(reward) >= least});
    }
    // The partition is stable, so the great rewards come first with the lucky ones leading, and
    // both groups keep the order in which they were given.
    std::ranges::stable_partition(rewards, &Reward::isGreat);
    return rewards;
}

// Opening the box

static bool IsSpecial(const CLIENT_PACKAGE_INFO::tagTABLE& look, const ObjID& reward) {
    // The same column is read in two ways. With a SpecialEffect of 3, a hero reward needs a Value1
    // of 4 or more, while a piece of equipment is special from tier 3 on. Other categories leave
    // the row null and are never special.
    if (look.BoxCategory == kOfHeroPieces) return reward.Value1() > look.SpecialEffect;
    const auto piece = look.BoxCategory == kOfEquipment ? User::EquipInventoryContainer().GetData(reward) : nullptr;
    const auto* const row = piece ? COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(piece->Kind(), piece->Level) : nullptr;
    return row && row->Tier >= look.SpecialEffect;
}
float GUI_BoxOpen::PlayBox(const std::vector<Reward>& rewards) {
    const auto* const look = LookOf(m_param.package);
    const bool isSpecial =
        look && std::ranges::any_of(rewards, [&](const Reward& reward) { return IsSpecial(*look, reward.id); });
    for (std::size_t i = 0; i < spr_Boxs.size(); ++i) Show(spr_Boxs[i], false);
    if (look && look->EffectActive) {
        const auto* const sprite = CLIENT_SPRITE_INFO::Instance().GetSPRITE(look->EffectSpriteClose);
        // The category is checked before it serves as an index: 1 picks the first of the two
        // sprites and 2 the second, and any other value would point outside the list.
        if (sprite && (look->BoxCategory == kOfHeroPieces || look->BoxCategory == kOfEquipment)) {
            Sprite* const box = spr_Boxs[look->BoxCategory - 1u];
            Show(box, true);
            Util::SpriteTo(box, sprite->AtlasKey);
        }
        Util::SpriteTo(spr_BoxOpen, look->EffectSpriteClose);
        Util::SpriteTo(spr_BoxClose, look->EffectSpriteClose);
    }
    mAnimator->play(isSpecial ? "gui_box_start_special" : "gui_box_start_normal");
    mAnimator->advance(0);
    // OpenBox waits this long before the first tile, so the number has to fit the animation chosen
    // above.
    return isSpecial ? 3.22f : 2.26f;
}

Routine GUI_BoxOpen::OpenBox() {
    const std::vector<Reward> rewards = Rewards();
    // At least one tile goes on a page, because a step of zero would keep the loop below from ever
    // advancing. With 7 by 3 tiles, 45 rewards make pages of 21, 21 and 3.
    const auto onPage = static_cast<std::size_t>(std::max(1, m_iWidthCnt * m_iHight));
    ShowButton(Step::Shows);
    co_await seconds(PlayBox(rewards));
    for (std::size_t first = 0; first < rewards.size(); first += onPage) {
        if (first > 0) {  // a page stays until the player has seen it
            ShowButton(Step::Waits);
            // OnClickNext ends this wait by setting Shows, which also hides the button while the
            // next page fills. The last page has no such wait and goes straight to Done.
            co_await until([this] { return m_step != Step::Waits; });
            HideTiles();
        }
        const std::size_t count = std::min(onPage, rewards.size() - first);
        for (std::size_t i = 0; i < count; ++i) {
            co_await Reveal(rewards[first + i], PlaceOf(static_cast<int>(i), static_cast<int>(count)), i);
        }
    }
    ShowButton(Step::Done);
}

// The place of a tile on a page with `count` tiles.
Vec3 GUI_BoxOpen::PlaceOf(int index, int count) const {
    // Rows are centred one by one, and the block of rows as a whole. With 10 tiles, 7 in a row and
    // an offset of 160, the first row runs from x -480 to 480, and the last, with its 3 tiles,
    // from -160 to 160. The height stops growing at index 14, so 15 and 21 tiles start equally
    // high.
    constexpr int kMostForHeight = 14;
    const int width = m_iWidthCnt, last = std::min(count - 1, kMostForHeight), row = index / width;
    int lastRow = last / width, inRow = width;
    if (row >= lastRow) {
        inRow = count % width == 0 ? width : count % width;
        // A single row is laid out with the height of two, which puts it above the middle.
        lastRow = std::max(lastRow, 1);
    }
    const auto at = [this](int tiles) { return m_fOffset * static_cast<float>(tiles); };
    const float half = m_fOffset / 2, height = at(lastRow) + at(last) / static_cast<float>(width);
    return {half + at(index % width) - at(inRow) / 2, height / 2 - half - at(row), 0};
}

// A hero whose pieces are complete is presented before the next reward.
static bool IsHeroComing() {
    // True while a hero can't be recruited now or one of the two jobs is still queued.
    return !User::HeroContainer().canRecruit || SubSequentJobManager::Waiting<SubSequentJob_GetHeroPieceHundred>() ||
           SubSequentJobManager::Waiting<SubSequentJob_RecuitHero>();
}
Routine GUI_BoxOpen::Reveal(Reward reward, Vec3 place, std::size_t tile) {
    constexpr float kNext = 0.1f;
    co_await seconds(kNext);
    co_await until([this] { return !GuiScene()->IsDisplayOpened("GUI_DirectOfficerWindow"); });
    // OpenBox counts the tiles of a page up from 0, so the index is at most one past the end and a
    // single new clone is enough. Later pages find their tiles here.
    if (tile == m_tiles.size()) {
        m_tiles.push_back({root_Effect->object().clone(root_Obj).getOrAdd<GUI_ItemSlotWrapper>()});
    }
    GUI_ItemSlotWrapper& wrapper = *m_tiles[tile].wrapper;
    wrapper.object().localPosition = place;
    wrapper.object().setActive(true);
    m_tiles[tile].shown = reward.id;
    GUI_ItemSlot& slot = wrapper.SLOT();
    IsEquipment(reward.id) ? slot.MakeEquipment(reward.id) : slot.Make(reward.id);
    // The id is copied into the handler, and binding again for each reward makes a reused tile
    // open the info of what it shows now.
    slot.BindButtonEvent({wrapper, [&wrapper, id = reward.id] { Util::OpenRewardInfo(id, wrapper.object()); }});
    ShowSplendour(slot, reward.id, reward.isGreat);

    if (!User::InventoryContainer().IsNewHeroAvailable(reward.id)) co_return;
    SubSequentJobManager::Push(SubSequentJob_GetHeroPieceHundred{reward.id});
    // Waiting here holds back OpenBox too, and with it the next tile, until the hero has been
    // dealt with.
    co_await until([] { return !IsHeroComing(); });
}

std::vector<ObjID> GUI_BoxOpen::Shown() const {
    std::vector<ObjID> shown;
    for (const Tile& tile : m_tiles) {
        // A hidden tile keeps the id of its last reward, so only active tiles count.
        if (tile.wrapper->object().active()) shown.push_back(tile.shown);
    }
    return shown;
}
void GUI_BoxOpen::HideTiles() {
    for (const Tile& tile : m_tiles) tile.wrapper->object().setActive(false);
}

// Buttons

void GUI_BoxOpen::ShowButton(Step step) {
    m_step = step;
    Show(btn_Config, step != Step::Shows);
    lbl_Config->text = Util::Text(step == Step::Done ? "COMMON_UI_BUTTON_OK" : "COMMON_UI_BUTTON_NEXT");
}
void GUI_BoxOpen::OnClickNext() {
    if (m_step == Step::Done) return Close();
    if (m_step == Step::Waits) ShowButton(Step::Shows);
}
void GUI_BoxOpen::OnClickDone() {
    // Before Done a click on this button does nothing; it doesn't skip the reveal.
    if (m_step == Step::Done) Close();
}

static const Named<GUI_BoxOpen> s_named;

}  // namespace game
