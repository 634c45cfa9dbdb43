// A treasure of the secret safe: its skill, which the player can use here, and its elements. Elements that have grown
// since the player last looked show their growth.
//     Open<GUI_SecretsafeItemInfoWindow>({ObjID::MakeContentID(EnumCategory::Treasure, kind)});
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"

namespace game {
struct DATA_BASE_INFO_ITEM;
struct Treasure;

class GUI_SecretsafeItemInfoWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        std::uint64_t contentID = 0;
    };
    struct Progress {  // of an element
        std::int64_t level = 0, exp = 0;
        bool operator==(const Progress&) const = default;
    };
    struct Element {
        Bound<UIButtonEx> m_btnElement{"m_btnElement"};
        Bound<Sprite> m_sprElement{"m_sprElement"}, m_sprBarExpPoint{"m_barExpPoint/m_sprBarExpPoint"};
        Bound<Label> m_lblName{"m_btnElement/m_lblName"}, lblLevelUI{"lblLevelUI"};
        Bound<ProgressBar> m_barExpPoint{"m_barExpPoint"};
        Bound<Sprite> sprLevelUIBG{"sprLevelUIBG"};
        KeptUIEffect growth{"m_goFXNode"};

        void Show(const ObjID& shown, bool isTreasureLocked);
        void ShowProgress(const Progress& at) const;
        void PlayGrowth(bool isLevelUp);
        ObjID id;  // with its experience in Value1, and its level in Value2
        bool isLocked = false;
    };
    BoundGroups<Element> m_binderSecretItemUI{"m_binderSecretItemUI", 6};
    Bound<UIButtonEx> m_btnSkillInfo{"m_btnSkillInfo"}, m_btnUseSkill{"m_btnUseSkill"};
    Bound<Label> m_lblUseSkill{"m_btnUseSkill/m_lblUseSkill"};
    Bound<Label> m_lblCurSkillDesc{"m_lblCurSkillDesc"}, m_lblCurSkillTimeDesc{"m_lblCurSkillTimeDesc"};
    Bound<Label> lblLevelUI{"lblLevelUI"};
    Bound<Sprite> sprLevelUIBG{"sprLevelUIBG"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();
    void ShowElements(const Treasure& treasure);
    void ShowSkill(const Treasure& treasure);
    void ShowUse();
    Routine Grow(std::size_t place, Progress from, float delay);
    void OnItems(const DATA_BASE_INFO_ITEM& changed);
    void OnClickElement(int place);
    void OnClickSkillInfo();
    void OnClickUseSkill();

    PARAM m_param;
    std::vector<RoutineHandle> m_growing;
};

}  // namespace game
