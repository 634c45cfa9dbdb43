// Tells why a slot of the main screen is locked. Lists what is missing, each with a button that leads there.
#pragma once
#include "core/ObjID.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_LockToolTip : public WindowDisplay {
public:
    enum class UICategory { NONE, REQUIREMENT, CUSTOM_TROOP };
    struct PARAM {
        UICategory eUICategory = UICategory::NONE;
        std::uint64_t buffContentID = 0;  // for REQUIREMENT: which capacity is locked
        Vec2 position{};                  // in the world
    };
    struct ToolTipContent {
        Bound<Sprite> sprComplete{"sprComplete"}, sprNotComplete{"sprNotComplete"};
        Bound<Label> lbl_text{"lbl_text"};
        Bound<Button> btnGoto{"btnGoto"};
        Bound<Widget> widgetGoto{"widgetGoto"};
    };

    Bound<Label> lbl_title{"lbl_title"};
    BoundGroups<ToolTipContent> list_contents{"list_contents", 4};
    Bound<Sprite> sprGoto{"sprGoto"};  // the background
    Bound<Button> btnBG{"btnBG"};
    // The sizes of these widgets are the margins that the background leaves around the texts.
    Bound<Widget> TitleArea{"TitleArea"}, TextArea{"TextArea"}, BottomOffsetArea{"BottomOffsetArea"};
    Bound<Widget> RightOffsetArea{"RightOffsetArea"}, RightTitleOffsetArea{"RightTitleOffsetArea"};

    int DisplayLayerID() const override { return MainGUIManager::Hover; }
    bool UseAnyTouchInput() const override { return true; }

protected:
    void OnBuilt() override;
    bool OnTouched(SceneObject* target, bool pressed) override;

private:
    void ShowAll();
    enum class GotoType { GOTO_REQUIREMENT, GOTO_HERO_BAR };
    struct RequirementData {
        ObjID id;
        bool Verify = false;  // the requirement is met
        std::string Text;
        GotoType eGoToType = GotoType::GOTO_REQUIREMENT;
    };
    void ListRequirements();
    void ListTroopSlot();
    void FitBackground();
    void OnClickBG();
    void OnClickGoto(int row);

    PARAM m_param;
    std::vector<RequirementData> m_requirements;
    int m_displayTime = 0;  // seconds
};

}  // namespace game
