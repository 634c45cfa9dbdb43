// The caption of a hero or unit that a cutscene presents.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_HeroProductEffect final : public WindowDisplay {
public:
    struct InfoRoot {
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_SubName{"lbl_SubName"}, lbl_Camp{"lbl_Camp"}, lbl_Skill{"lbl_Skill"};
    };
    struct Caption {  // text keys; an empty one leaves its label as it is
        bool isUnit = false;
        std::string_view name, subName, camp, skill;
    };
    BoundGroup<InfoRoot> HeroRoot{"HeroRoot"}, UnitRoot{"UnitRoot"};

    void Show(const Caption& caption);
    void ResetRoots();  // hides both captions

protected:
    void OnOpened(const Param&) override { ResetRoots(); }
    void OnClosed(bool) override { ResetRoots(); }
};

}  // namespace game
