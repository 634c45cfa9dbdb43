/*
 * Maps the levels of one equipment kind onto a row of plates, the lowest level first. The
 * constructor reads the kind's range of levels once, and PlateOf turns a level into the index that
 * the other methods use to find the right plate or to tell that there is none. A kind without
 * levels keeps a count of 0, for which PlateOf gives -1.
 */
#include "ui/items/EquipmentLevels.h"

#include <algorithm>
#include <map>

#include "core/scene/TransformExtensionMethods.h"
#include "core/text/Format.h"
#include "data/shown/ContentLook.h"
#include "data/shown/EquipmentColor.h"
#include "data/tables/CLIENT_ITEM_EQUIP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "model/buffs/BuffContents.h"
#include "ui/controls/UIEffect.h"

namespace game {
using namespace engine;

EquipmentLevels::EquipmentLevels(std::int64_t kind) : m_kind(kind) {
    const auto& table = COMMON_ITEM_EQUIP_INFO::Instance();
    const auto first = table.TryGetMinLevel(kind), last = table.TryGetMaxLevel(kind);
    if (!first || !last || *last < *first) return;
    m_first = *first;
    m_count = static_cast<int>(*last - *first + 1);
}
// With levels 1 to 5, level 3 is plate 2, while 0 and 6 give -1.
int EquipmentLevels::PlateOf(std::int64_t level) const {
    return level >= m_first && level < m_first + m_count ? static_cast<int>(level - m_first) : -1;
}

void EquipmentLevels::ShowNames(const Plates<Label>& names, const Plates<Sprite>& bars) const {
    if (m_count == 0) return;
    // Plates beyond the last level are hidden, so kinds with fewer levels can use the same row.
    for (int i = 0; i < std::ssize(bars); ++i) bars[static_cast<std::size_t>(i)]->object().setActive(i < m_count);
    for (int i = 0; i < std::ssize(names); ++i) {
        Label& name = *names[static_cast<std::size_t>(i)];
        name.object().setActive(i < m_count);
        if (i < m_count) name.text = Util::MakeEquipmentLVText(m_first + i, true);
    }
}
void EquipmentLevels::ShowExp(std::int64_t level, std::int64_t exp, Label* current, Label* next,
                              ProgressBar* bar) const {
    const auto* const row = COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(m_kind, level);
    if (m_count == 0 || !row) return;
    // The last level has no next one, so its bar is full and the labels show the step that led to
    // it: with levels 1 to 5, level 3 shows 3 and 4, but level 5 shows 4 and 5. The maximum below
    // keeps a kind with a single level from showing one beneath it.
    const bool isLast = PlateOf(level) == m_count - 1;
    const std::int64_t from = isLast ? std::max(level - 1, m_first) : level;
    if (current) current->text = Util::MakeEquipmentLVText(from, false);
    if (next) next->text = Util::MakeEquipmentLVText(isLast ? level : level + 1, false);
    const float part = row->EXPMAX > 0 ? static_cast<float>(exp) / static_cast<float>(row->EXPMAX) : 0;
    if (bar) bar->value = isLast ? 1 : part;
}
void EquipmentLevels::Select(std::int64_t level, const Plates<SceneObject>& marks) const {
    const int selected = PlateOf(level);
    // A level outside the range leaves the marks as they were.
    if (selected < 0) return;
    for (int i = 0; i < std::ssize(marks); ++i) marks[static_cast<std::size_t>(i)]->setActive(i == selected);
}

// Buffs raise the chances of the higher levels, at the cost of the lowest one.
void EquipmentLevels::ShowRates(const Plates<Label>& rates) const {
    for (const Ref<Label>& rate : rates) rate->object().setActive(false);  // pieces that are only sold have none
    const auto* const row = COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(m_kind, m_first);
    // Unless there is exactly one rate per level, the labels all stay hidden.
    if (!row || std::ssize(row->LVRate) != m_count) return;
    std::int64_t left = 0;
    for (const ObjID& rate : row->LVRate) left += rate.Value1();
    std::map<std::int64_t, std::int64_t> shares;  // by level, in hundredths of a percent
    // Runs from the highest level down, so that the lowest takes what is left and the total stays
    // the same. If rates of 7000, 2000 and 1000 had the upper two buffed to 3000 and 1500, the
    // shares would be 1500, then 3000, then 5500 for the lowest, shown as 15.0%, 30.0% and 55.0%.
    for (int i = m_count - 1; i >= 0; --i) {
        const ObjID& rate = row->LVRate[static_cast<std::size_t>(i)];
        const std::int64_t buffed = BuffContents::ApplyBuffedRate(
            BuffContents::EffectID(EnumBuffCategory::RateItemProduct, EnumCategory::Craft), rate);
        // The limit keeps what is left from going below 0 when buffs ask for more than the total.
        const std::int64_t share = i > 0 ? std::min(buffed, left) : left;
        shares[static_cast<std::int64_t>(rate.KIND())] = share;
        left -= share;
    }
    for (int i = 0; i < std::ssize(rates); ++i) {
        Label& label = *rates[static_cast<std::size_t>(i)];
        const auto share = shares.find(m_first + i);
        if (i >= m_count || share == shares.end()) continue;
        label.object().setActive(true);
        label.text = *Format("{0:F1}%", static_cast<double>(share->second) / 100);
        label.color = Util::GetEquipmentTierColor(static_cast<int>(m_first + i));
    }
}

SceneObject* EquipmentLevels::MakeEffect(std::int64_t level, const Plates<SceneObject>& nodes) const {
    const auto* const look = CLIENT_ITEM_EQUIP_INFO::Instance().GetCOMMANDERLV(level);
    const int plate = PlateOf(level);
    // The list of nodes may be shorter than the range of levels, so the index is checked against
    // it too.
    if (!look || plate < 0 || plate >= std::ssize(nodes)) return nullptr;
    SceneObject* const effect = Util::UIEffectTo(look->TextEffectKey, nodes[static_cast<std::size_t>(plate)]);
    Widget* const glow = effect ? GetComponentRecursive<Widget>(effect, "glow") : nullptr;
    if (glow) glow->color = Util::GetEquipmentTierColor(static_cast<int>(level), Util::EquipmentColorOf::Effect);
    return effect;
}
SceneObject* EquipmentLevels::MakeBackground(std::int64_t level, SceneObject* parent) const {
    const auto* const look = CLIENT_ITEM_EQUIP_INFO::Instance().GetCOMMANDERLV(level);
    return look && PlateOf(level) >= 0 ? Util::UIEffectTo(look->BigBGEffectKey, parent) : nullptr;
}

}  // namespace game
