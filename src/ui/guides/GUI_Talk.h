// Shows a character who speaks to the player, line by line. Each line is typed out; the first touch completes it, the
// second goes on to the next one.
//     co_await Closed(GUI_Talk::OpenNotice(noticeKind));
#pragma once
#include <deque>

#include "ui/buttons/UIButtonEx.h"
#include "ui/controls/CustomTypewriterEffect.h"
#include "ui/system/WindowDisplay.h"

namespace game {

struct TalkDataPack {
    std::int64_t ShowHeroKIND = 0;  // hero whose portrait is shown; 0: none
    std::string TalkerName = {};
    std::string Text = {};
    bool isRight = false;
    std::int64_t SoundKind = 0;  // of the voice
    int ShaderKind = 0;          // 1 and 2: holograms
    bool isModel = false;        // otherwise a flat figure
    std::string AssetName = {};  // name of the figure's skeleton, or of the model's state
};

class GUI_Talk final : public WindowDisplay {
public:
    enum class UI_TYPE {
        TUTORIAL,  // stays open after the last line; the tutorial closes it
        NPC_TALK,
        FORCE  // the player can't go on with the button
    };
    struct PARAM {
        std::vector<TalkDataPack> talks = {};
        UI_TYPE uiType = UI_TYPE::NPC_TALK;
    };
    struct TalkControllerPack {
        Bound<Label> lbl_Name{"lbl_Name"}, lbl_Talk{"lbl_Talk"};
        Bound<CustomTypewriterEffect> writer{"lbl_Talk"};
        Bound<SceneObject> GoNextSprite{"GoNextSprite"};
    };
    Bound<SceneObject> TalkRoot{"TalkRoot"};
    BoundGroups<TalkControllerPack> noticePacks{"noticePack", 2};  // on the left and on the right
    Bound<UIButtonEx> m_Button_Next_Speech{"Button_Next_Speech"};

    static std::vector<TalkDataPack> TalksOf(std::int64_t noticeKind);  // empty: there is no such notice
    static GUI_Talk* OpenNotice(std::int64_t noticeKind);               // null: the notice has no lines
    static bool IS_OPEN();
    bool IsOver() const { return m_isOver; }  // the player has gone past the last line

    int DisplayLayerID() const override { return MainGUIManager::OverPopup; }
    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;
    bool OnKeyDown(Key key) override;

private:
    void OnClickNext();
    void Next();
    void ShowNext();
    void Show(const TalkDataPack& talk);

    std::deque<TalkDataPack> m_talks;
    UI_TYPE m_uiType = UI_TYPE::NPC_TALK;
    bool m_isOver = false, m_hidesMenu = false;
};

}  // namespace game
