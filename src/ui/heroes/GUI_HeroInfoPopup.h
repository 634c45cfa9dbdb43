// Shows all about a hero: the player's own, another player's, or one who is offered somewhere. The player can browse
// the hero's grades.
//     Open<GUI_HeroInfoPopup>({.heroID = hero});                                  // the player's own
//     Open<GUI_HeroInfoPopup>({.heroID = hero, .userDatabaseID = user});          // asks the server
//     Open<GUI_HeroInfoPopup>({.offer = ShownHero(kind, level, {grade, piece})});
#pragma once
#include "ui/controls/Controls.h"
#include "ui/heroes/GradeBrowser.h"
#include "ui/heroes/GradeSkillSheet.h"
#include "ui/heroes/HeroStats.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct EquipmentItemObj;
struct HERO_INFO_ACK_COMPLETE;
namespace proto {
struct GS_HERO_INFO_ACK;
}

class GUI_HeroInfoPopup final : public PopupDisplay {
public:
    struct PARAM {
        ObjID heroID;
        std::int64_t userDatabaseID = 0;
        std::optional<ShownHero> offer;
    };
    static constexpr int kEquipments = 3;

    Bound<Sprite> spr_Type{"spr_Type"}, spr_Portrait{"m_goPortrait/spr_Portrait"};
    Bound<Label> lbl_Name{"lbl_Name"}, lbl_Piece{"lbl_Piece"}, lbl_Level{"m_goLevel/lbl_Level"};
    BoundGroups<HeroStat> listItemStat{"listItemStat", 4};
    GradeSkillSheet m_sheetUpgrade{"m_sheetUpgrade"};
    GradeBrowser grades;
    BoundGroups<ItemSlot> m_listEquipSlot{"m_goEquips/m_listEquipSlot", kEquipments};
    Bound<SceneObject> m_goLevel{"m_goLevel"}, m_goEquips{"m_goEquips"}, m_goEquipLock{"m_goEquips/m_goEquipLock"};
    Bound<SceneObject> m_goPortrait{"m_goPortrait"}, m_goInfoGroup{"m_goInfoGroup"}, m_goEmptyArea{"m_goEmptyArea"};
    Bound<Label> m_lblMessage{"m_goEmptyArea/m_lblMessage"};

protected:
    void OnBuilt() override;

private:
    void Begin();
    void AskForHero();
    void ShowAll();
    Routine AskServer();
    void OnHeroCame(const HERO_INFO_ACK_COMPLETE& answer);
    void OnAnswer(const proto::GS_HERO_INFO_ACK* answer, const IPACKET_ERROR* error);
    void ShowMessage(std::string_view textKey);
    void ShowHero(bool isNew);
    void ShowGrade();
    void ShowNeededPieces();
    void ShowEquipments(const std::vector<EquipmentItemObj>& equipments, bool isLocked);

    PARAM m_param;
    RoutineHandle m_asking;
    std::optional<GradeSkillSheet::Hero> m_hero;
};

}  // namespace game
