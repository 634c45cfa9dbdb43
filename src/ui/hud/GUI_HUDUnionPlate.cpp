/*
 * Sets the rally that attacks a place against the one that defends it, each with guild mark, guild
 * and leader. ShowAll looks up the attacking march by its id and searches the march container for
 * a defending one; if either is lacking, the plate closes. It also closes from the loop when the
 * gauge plate over the same object is gone.
 */
#include "ui/hud/GUI_HUDUnionPlate.h"

#include "data/shown/GuildMark.h"
#include "data/shown/NameTag.h"
#include "engine/Named.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "ui/hud/GUI_HUDGaugePlate.h"
#include "ui/system/WorldGUIManager.h"

namespace game {

// Reads Attacker for both sides: a defending rally is a march too, so its own guild and leader
// stand in that field.
void GUI_HUDUnionPlate::Side::Show(const FieldTaskObj& rally, std::string_view sideSprite) {
    Util::SpriteTo(spr_BattleSide, sideSprite);
    Util::SpriteTo(spr_MarkBG, Util::GetGuildMarkBackGroundSpriteKey(rally.Attacker.GuildMark, Util::SpriteSize::Big));
    Util::SpriteTo(spr_MarkIcon, Util::GetGuildMarkSymbolSpriteKey(rally.Attacker.GuildMark, Util::SpriteSize::Big));
    lbl_Union->text = Util::MakeTextNameTagOnly(rally.Attacker.GuildNick);
    lbl_Leader->text = Util::MakeTextNameTagOnly(rally.Attacker.Name);
}

// Finds the rally that defends a place: of those that wait there, the one that came first.
static Ptr<const FieldTaskObj> FindDefence(const ObjID& place) {
    Ptr<const FieldTaskObj> first;
    for (const auto& [id, march] : Field::FieldTaskContainer().Repository()) {
        if (march->DefenderID != place || !march->IsRallyLeader() || !march->IsCityWait()) continue;
        // The comparison is strict, so of two with the same begin time the one met first in the
        // container stays.
        if (!first || march->BeginTime < first->BeginTime) first = march;
    }
    return first;
}

void GUI_HUDUnionPlate::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_HUDUnionPlate::ShowAll);
}
void GUI_HUDUnionPlate::OnOpened(const Param&) {
    // Starts visible, whatever an earlier Hide has left.
    Hide(false);
}
void GUI_HUDUnionPlate::ShowAll() {
    const auto attack = Field::FieldTaskContainer().GetData(m_param.attackingTaskID);
    const auto defence = attack ? FindDefence(attack->DefenderID) : nullptr;
    if (!defence) return Close();  // no rally defends the place
    m_left->Show(*defence, "SPR_DEFENCE_SIDE_ICON");
    m_right->Show(*attack, "SPR_ATTACK_SIDE_ICON");
}
void GUI_HUDUnionPlate::OnLoop() {
    if (!GUIScene::WorldGUIManager()->FindHUD<GUI_HUDGaugePlate>(WorldObject())) Close();
}

static const Named<GUI_HUDUnionPlate> s_named;

}  // namespace game
