// Shows a research in popups, whoever learns it: its name and level, a level's effect, and what the next level needs.
//     card.Show(LabTechs(), m_param.kind);
//     lblNow->text = TechEffect(LabTechs(), m_param.kind, level);
//     needs.Show(NeedsOf(LabTechs(), m_param.kind, discount));
#pragma once
#include "ui/sheets/NeedSheet.h"
#include "ui/sheets/TechTreeSheet.h"

namespace game {

struct TechCard {
    Bound<Label> _Label_TechName{"_Label_TechName"}, _Label_TechLevel{"_Label_TechLevel"};
    Bound<Sprite> _Sprite_TechIcon{"_Sprite_TechIcon"};
    Bound<Label> _Label_TechExplain{"_Label_TechExplain"};
    void Show(const TechOwner& owner, std::int64_t kind) const;
};

std::string TechEffect(const TechOwner& owner, std::int64_t kind, std::int64_t level);
// Requirements that aren't met come first, costs last. Alternatives are left out once one of them is met.
std::vector<Need> NeedsOf(const TechOwner& owner, std::int64_t kind, const BuffQuery& onResources = {},
                          const BuffQuery& onItems = {});

}  // namespace game
