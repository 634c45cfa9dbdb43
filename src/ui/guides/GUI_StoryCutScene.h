// Tells the story over a cutscene: a character speaks, a narration is typed, a title or the name of a place appears,
// the picture fades. Only one of them shows at a time. The player can leave the cutscene here.
//     window->SetNarration("STORY_01", &cutscene());  // pauses the cutscene until all is typed
#pragma once
#include <optional>

#include "engine/Animator.h"
#include "engine/Cutscene.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/TypingWriter.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_Talk;

class GUI_StoryCutScene final : public WindowDisplay {
public:
    Bound<UIButtonEx> Button_Close{"Button_Close"};
    Bound<SceneObject> m_TitleRoot{"TitleRoot"}, m_NarrationRoot{"NarrationRoot"}, m_LocationRoot{"LocationRoot"};
    Bound<Label> m_Label_Title{"TitleRoot/Label_Title"}, m_Label_SubTitle{"TitleRoot/Label_SubTitle"};
    Bound<TypingWriter> m_typing_Naration{"NarrationRoot/typing_Naration"};
    Bound<Label> m_Label_LocationText{"LocationRoot/Label_LocationText"};
    Bound<Animator> m_Animator_Location{"LocationRoot"};
    Bound<Sprite> m_FadeSprite{"FadeSprite"};
    BoundList<SceneObject> m_anchors{"Anchor", 9};  // by Pivot

    // If `still` is given, this cutscene pauses until the player has read the text.
    void SetTalkText(std::string_view talker, std::string_view textKey, Cutscene* still = nullptr);
    void SetNarration(std::string_view textKey, Cutscene* still, std::optional<Vec3> place = {});
    void SetTitle(std::string_view title, std::string_view subTitle);
    void SetLocation(std::string_view text, Vec3 place, Pivot anchor);
    void SetFadeSprite(float alpha) { m_FadeSprite->alpha = alpha; }
    void ResetRoots();  // hides all texts
    void ClearText();   // empties all texts when a fade begins
    SceneObject& GetAnchorRoot(Pivot anchor) const { return *m_anchors.at(static_cast<std::size_t>(anchor)); }

    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    bool OnKeyDown(Key key) override;

private:
    void GoBack();
    Routine Listen(Ref<GUI_Talk> talk, Cutscene* still);
    Routine Narrate(std::string text, Cutscene* still);
    Routine ShowLocation();
    RoutineHandle m_showing;
};

}  // namespace game
