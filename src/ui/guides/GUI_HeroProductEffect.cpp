/*
 * Shows a caption for either a hero or a unit, filling its labels from text keys. Both roots are
 * hidden first, so changing from one kind to the other never leaves two captions visible.
 */
#include "ui/guides/GUI_HeroProductEffect.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"

namespace game {

void GUI_HeroProductEffect::ResetRoots() {
    HeroRoot.object().setActive(false);
    UnitRoot.object().setActive(false);
}
void GUI_HeroProductEffect::Show(const Caption& caption) {
    ResetRoots();
    const auto& root = caption.isUnit ? UnitRoot : HeroRoot;
    root.object().setActive(true);
    const auto write = [](Label* label, std::string_view textKey) {
        // With an empty key the label keeps the text it had, even one from an earlier caption.
        if (!textKey.empty()) label->text = Util::Text(textKey);
    };
    root->lbl_Name->text = Util::Text(caption.name);
    write(root->lbl_SubName, caption.subName);
    write(root->lbl_Camp, caption.camp);
    write(root->lbl_Skill, caption.skill);
}

static const Named<GUI_HeroProductEffect> s_named;

}  // namespace game
