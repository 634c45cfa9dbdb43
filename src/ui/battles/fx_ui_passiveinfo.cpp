/*
 * Fills the effect's lines from pairs of a buff and its text, packed from the first line without
 * gaps.
 */
#include "ui/battles/fx_ui_passiveinfo.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"

namespace game {

void fx_ui_passiveinfo::SetData(const std::vector<std::pair<EnumBuffCategory, std::string>>& lines) {
    using enum EnumBuffCategory;
    const struct {
        EnumBuffCategory buff;
        std::string_view titleKey;
        const Color& color;
    } looks[] = {{BaseDamage, "BATTLE_HERO_BUFF_01", col_Atk},
                 {Defense, "BATTLE_HERO_BUFF_02", col_Def},
                 {MaxLife, "BATTLE_HERO_BUFF_03", col_HP}};
    // All lines are cleared first, because a shorter list than last time would leave old ones
    // visible.
    for (std::size_t i = 0; i < lbls.size(); ++i) {
        lbls[i]->object().setActive(false);
        values[i]->text = "";
    }
    std::size_t at = 0;
    for (const auto& [buff, text] : lines) {
        // Once every line is used, further pairs are dropped.
        if (text.empty() || at == lbls.size()) continue;
        lbls[at]->object().setActive(true);
        // A buff without an entry in looks keeps its value but gets an empty title and the former
        // colour.
        lbls[at]->text = "";
        for (const auto& look : looks) {
            if (look.buff != buff) continue;
            lbls[at]->text = Util::Text(look.titleKey);
            lbls[at]->color = look.color;
        }
        values[at++]->text = text;
    }
}

static const Named<fx_ui_passiveinfo> s_named;

}  // namespace game
