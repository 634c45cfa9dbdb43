// Shows a research of the guild: what it is, how far it is, and what its next level changes.
//     GuildResearchPart research;
//     research.Show(kind);
#pragma once
#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

struct GuildResearchPart {
    Bound<Label> lbl_TechName{"lbl_TechName"}, lbl_TechLevel{"lbl_TechLevel"}, lbl_TechExplain{"lbl_TechExplain"};
    Bound<Label> lbl_TechBeforeValue{"lbl_TechBeforeValue"}, lbl_TechAfterValue{"lbl_TechAfterValue"};
    Bound<Sprite> spr_TechIcon{"spr_TechIcon"}, spr_Arrow{"spr_Arrow"};

    void Show(std::int64_t kind) const;
    static bool IsComplete(std::int64_t kind);  // there is no next level
};

}  // namespace game
