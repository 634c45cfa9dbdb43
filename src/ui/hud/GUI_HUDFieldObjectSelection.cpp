/*
 * Describes the selected object or march on the field map and offers buttons to bookmark it, share
 * it or go to its target. ShowAll fills in the texts and runs again when field task data changes,
 * while OnLoop keeps the coordinates up to date for things that move. The march is looked up by
 * the owner's ID each time instead of being kept, since it can end while the plate is open.
 */
#include "ui/hud/GUI_HUDFieldObjectSelection.h"

#include "core/FieldMove.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectUIData.h"
#include "model/field/FieldTaskContainer.h"
#include "ui/field/GUI_BookmarkPopup.h"
#include "ui/system/GUIScene.h"
#include "world/field/WOFViewCellCluster.h"

namespace game {
using Info = Util::FieldObjectInfoForUI;

// Short errands aren't worth a bookmark.
static bool CanBeBookmarked(EnumFieldTaskKind march) {
    using enum EnumFieldTaskKind;
    return march != Move && march != Scout && march != SquadSupport && march != SquadReturn && march != MoveIsle;
}

void GUI_HUDFieldObjectSelection::OnBuilt() {
    Draws(&GUI_HUDFieldObjectSelection::ShowAll, {ID::DATA_BASE_INFO_FIELDTASK});
    BindControlEvent(m_btnShortCut, [this] { Bookmark(false); });
    BindControlEvent(m_btnShare, [this] { Bookmark(true); });
    BindControlEvent(m_btnTarget, [this] { GoToTarget(); });
    m_twFill->from = 0;
}

void GUI_HUDFieldObjectSelection::OnOpened(const Param&) {
    m_twFill->resetToBeginning();
    m_twFill->playForward();
}
void GUI_HUDFieldObjectSelection::ShowAll() {
    ShowMarch();
    const std::string description = WorldObject() ? WorldObject()->GetSelectDescription() : "";
    // The parent is switched, not just the label, so that no empty frame is left when there is no
    // description.
    Show(m_lblDescription->object().parent(), !description.empty());
    m_lblDescription->text = description;
    // Fills in the coordinates now, together with the other texts.
    OnLoop();
}
void GUI_HUDFieldObjectSelection::OnLoop() {
    if (!WorldObject()) return;
    // The place of a planned building or move is the corner of its ground.
    const auto* const plan = dynamic_cast<const WOFViewCellCluster*>(WorldObject());
    const Vec3 place = WorldObject()->MovingPlace();
    // The map's second coordinate is the world's z, and fractions are cut off: a place at x 120.7
    // and z 45.2 is shown as 120,45.
    const FieldCell cell =
        plan ? plan->Ground().first : FieldCell{static_cast<int>(place.x), static_cast<int>(place.z)};
    m_lblCoordination->text = std::to_string(cell.x) + "," + std::to_string(cell.y);
}

void GUI_HUDFieldObjectSelection::ShowMarch() {
    // Null for an object that isn't a march. Both names then stay empty and their parents hidden,
    // and the target button is hidden too, while the bookmark button is shown.
    const auto march = Field::FieldTaskContainer().GetData(OwnerObjID());
    std::string owner, target;
    if (march && march->IsInvaderEvent()) {
        owner = Util::Text("MONSTER_NPCDEFENCE_NAME");
    } else if (march) {
        // The second argument selects the side: false describes the march's owner here, true its
        // target below. If the side isn't valid, its name stays empty and hidden.
        const Info side = Util::MakeFieldObjectUIData_FieldTask(OwnerObjID(), false, Info::UIType::UI_01);
        const TagLook look{EnumNameTagType::Field_UI, side.TagTarget};
        if (side.IsValid) owner = Util::MakeNameTagText("", side.GuildNick, side.Name, look);
    }
    // A march on its way home gets the text for returning in place of a target's name.
    if (march && march->IsCombackHome()) {
        target = Util::Text("COMMON_UNIT_SLOT_RETURN");
    } else if (march) {
        const Info side = Util::MakeFieldObjectUIData_FieldTask(OwnerObjID(), true, Info::UIType::UI_01);
        if (side.IsValid) target = Util::MakeNameTagText(std::to_string(side.Level), side.GuildNick, side.Name);
    }
    m_lblOwnerName->text = owner;
    m_lblTargetName->text = target;
    Show(m_lblOwnerName->object().parent(), !owner.empty());
    Show(m_lblTargetName->object().parent(), !target.empty());
    Show(m_btnTarget, march != nullptr);
    Show(m_btnShortCut, !march || CanBeBookmarked(march->FieldTaskKind()));
}

void GUI_HUDFieldObjectSelection::Bookmark(bool isShared) const {
    GUI_BookmarkPopup::PARAM place{.page = isShared ? GUI_BookmarkPopup::Share : GUI_BookmarkPopup::Register};
    if (!WorldObject()) return;
    // A planned building or move is bookmarked by the corner of its ground alone, the same cell
    // that OnLoop shows. Other objects give the cell under their present place.
    if (const auto* const plan = dynamic_cast<const WOFViewCellCluster*>(WorldObject())) {
        place.cell = plan->Ground().first;
    } else {
        const Vec3 at = WorldObject()->MovingPlace();
        place.cell = {static_cast<int>(at.x), static_cast<int>(at.z)};
        const Info info = Util::MakeFieldObjectUIData_FieldObject(OwnerObjID(), Info::UIType::UI_00);
        if (info.IsValid) {  // of a march, only the place is kept
            place.object = OwnerObjID();
            place.level = info.Level;
            place.name = info.Name;
            place.subName = info.SubName;
            place.guildNick = info.GuildNick;
        }
    }
    // The cell is taken at the moment of the click, so a march that moves on doesn't change the
    // place offered.
    game::Open<GUI_BookmarkPopup>(std::move(place));
}
void GUI_HUDFieldObjectSelection::GoToTarget() const {
    const auto march = Field::FieldTaskContainer().GetData(OwnerObjID());
    // The march may have ended since the button was drawn.
    if (!march) return;
    // Cell and target must switch together: a returning march leads to its own position fields and
    // the attacker, an outgoing one to the target's position and the defender.
    const bool returns = march->IsCombackHome();
    Util::ShowOnField(
        {.cell = returns ? FieldCell{march->PosX, march->PosY} : FieldCell{march->TargetPosX, march->TargetPosY},
         .target = returns ? march->AttackerID : march->DefenderID,
         .click = true});
}

static const Named<GUI_HUDFieldObjectSelection> s_named;

}  // namespace game
