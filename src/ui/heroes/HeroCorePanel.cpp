/*
 * Fills the detail panel of one core from the hero's progress and the core tables. Show() first
 * settles which parts are visible, then stops early for a missing hero or a closed core, and
 * otherwise builds the lists of requirements and buffs that the two block types draw. It remembers
 * what it last showed in m_shown, so that repeated calls refresh the contents without moving the
 * player's scroll position.
 */
#include "ui/heroes/HeroCorePanel.h"

#include <algorithm>

#include "data/shown/BuffLines.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_HERO_CORE_INFO.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroCores.h"
#include "ui/controls/Controls.h"

namespace game {

using Cores = COMMON_HERO_CORE_INFO;

// The views point to string literals, which last for the whole program, so a Requirement may keep
// them.
static std::string_view NameOf(EnumCategory requirement) {
    return requirement == EnumCategory::Equipment   ? "COMMON_CORE_LEVEL_REQUIREMENT_DESC_2"
           : requirement == EnumCategory::HeroSkill ? "COMMON_CORE_LEVEL_REQUIREMENT_DESC_3"
           : requirement == EnumCategory::Hero      ? "COMMON_CORE_LEVEL_REQUIREMENT_DESC_1"
                                                    : "";
}

// Both early exits clear m_shown. The next open core then counts as changed, and its lists are
// scrolled afresh even if it is the same core as before.
void HeroCorePanel::Show(const Ptr<const HeroObj>& ofHero, EnumCoreType core) {
    // The qualifier is needed: inside this class, and in its nested blocks too, a plain Show would
    // find the member function instead.
    game::Show(&panel.object(), ofHero != nullptr);
    if (!ofHero) return m_shown.reset();
    const HeroObj& hero = *ofHero;
    const bool isOpen = Util::IsCoreOpen(hero, core);
    game::Show(panel->goRequirements, isOpen);
    game::Show(panel->goBuff, isOpen);
    game::Show(panel->goLock, !isOpen);
    panel->lblLockInfo->text = core == EnumCoreType::Skill
                                   ? Util::TextFormat("BASE_UI_HERO_CAMP_DETAIL_DESC_14", Cores::CORE_SKILL_OPEN)
                                   : Util::TextFormat("BASE_UI_HERO_CAMP_DETAIL_DESC_13", Cores::CORE_OPEN);
    const CoreProgress now = Util::ProgressOf(hero, core);
    const int next = Util::NextCoreLevel(hero, core);
    // No level is left to gain once the next one isn't above the present one. The rows for
    // progress then give way to the sign of completion.
    const bool isHighest = now.level >= next;
    for (const auto& label : {panel->lblNextCore, panel->lblPercent}) game::Show(label, isOpen && !isHighest);
    game::Show(panel->goNext, isOpen && !isHighest);
    game::Show(panel->goComplete, isOpen && isHighest);
    if (!isOpen) return m_shown.reset();
    panel->lblNextCore->text = Util::TextFormat("COMMON_CORE_NEXT_LEVEL", next);
    panel->lblPercent->text = Util::TextFormat("COMMON_CORE_ACHIEVEMENT", now.percent);

    const auto type = static_cast<std::int64_t>(core);
    std::vector<Requirement> requirements;
    // At the highest level, or without a table row, the sheet is given an empty list, which
    // replaces the requirements shown before.
    const auto* const row = isHighest ? nullptr : Cores::Instance().GetCORETABLE(type, next);
    for (const ObjID& each : row ? row->Requirements : List<ObjID>()) {
        requirements.push_back({NameOf(each.Category()), each.Value1()});
    }
    panel->sheetRequirements->ShowItems<RequirementBlock>(std::move(requirements), &Requirement::name);

    std::vector<Buff> buffs;
    for (const auto& level : Cores::Instance().GetCollectCORETABLE(type)) {
        for (const ObjID& buff : level.Buff) {
            // A level with several buffs adds one row for each, all with the same marks. At level
            // 3 with 4 next, the buffs up to level 3 are reached and those of level 4 are next.
            buffs.push_back({level.CoreLevel, Util::BuffFullString(COMMON_BUFF_INFO::Instance().GetQDTBuffData(buff)),
                             level.CoreLevel <= now.level, !isHighest && level.CoreLevel == next});
        }
    }
    // So many buffs fit into view; a shorter list stays at its start.
    constexpr int kInView = 4;
    // Both counts must be taken before the list is moved into the sheet.
    const auto reached = static_cast<int>(std::ranges::count_if(buffs, &Buff::isReached));
    const auto count = static_cast<int>(buffs.size());
    panel->sheetBuff->ShowItems<BuffBlock>(std::move(buffs),
                                           [](const Buff& buff) { return std::pair(buff.level, buff.text); });

    // Keeps the scroll positions until something has changed.
    const Shown shown{hero.MyObjID, core, now.level, next};
    // Stores the new state and compares the old one in a single step. An empty m_shown never
    // equals it, so the first call goes on to scroll.
    if (std::exchange(m_shown, shown) == shown) return;
    panel->sheetRequirements->SetViewPositionToItemAt(0);
    // With 7 buffs of which 5 are reached, this goes to index 5. At the highest level all 7 are
    // reached, and the lower bound 6 keeps the index on the last buff.
    panel->sheetBuff->SetViewPositionToItemAt(isHighest || count > kInView ? std::min(reached, count - 1) : 0);
}

static constexpr std::uint32_t kReached = 0xA6CF45, kUnreached = 0xC3CBCE;
void HeroCorePanel::RequirementBlock::OnUpdatedBlock(const Requirement& item) {
    lblTitle->text = Util::Text(item.name);
    lblValue->text = std::to_string(item.value);
}
void HeroCorePanel::BuffBlock::OnUpdatedBlock(const Buff& item) {
    lblCoreLevel->text = Util::TextFormat("COMMON_CORE_LEVEL", item.level);
    lblCoreLevel->color = Util::MakeRGBToColor(item.isReached ? kReached : kUnreached);
    lblBuff->text = item.text;
    lblBuff->color = item.isReached ? Color() : Util::MakeRGBToColor(kUnreached);
    game::Show(sprCheck, item.isReached);
    game::Show(sprStar, item.isNext);
}

}  // namespace game
