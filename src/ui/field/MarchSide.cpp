/*
 * Turns one end of a march into the texts and pictures of a row. The flag isTarget picks the
 * defender's or the attacker's data throughout: name data, power, position and, in GoToSide, the
 * cell and object that the map moves to. The flag isEnemy affects only the rally's member count.
 */
#include "ui/field/MarchSide.h"

#include "core/FieldMove.h"
#include "data/shown/Amount.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedSprite.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectUIData.h"
#include "model/field/FieldTaskContainer.h"

namespace game {

// Battle power of one side. The server tells it only for players; for others it is 0.
static std::int64_t PowerOf(const FieldTaskObj& march, bool isTarget) {
    const EnumDescType type = march.GetTaskDescType();
    const ObjID& object = isTarget ? march.DefenderID : march.AttackerID;
    const bool isOfPlayers = type == EnumDescType::Rally || type == EnumDescType::User;
    // A rally or user march counts unless this side is a monster; among the other types only a
    // resource march counts. A rally of players against a monster therefore gives the attackers'
    // BattlePower for one side and 0 for the other.
    if (isOfPlayers ? object.Category() == EnumCategory::Monster : type != EnumDescType::Resource) return 0;
    return (isTarget ? march.Defender : march.Attacker).BattlePower;
}

void MarchSide::Show(const FieldTaskObj& march, bool isTarget, bool isEnemy) const {
    const auto who =
        Util::MakeFieldObjectUIData_FieldTask(march.MyObjID, isTarget, Util::FieldObjectInfoForUI::UIType::UI_01);
    // Portrait 0 is passed when the face comes from an icon key; the next step then sets that
    // sprite itself.
    player->Show({.portrait = who.IsIconUseImageID ? who.ImageID : 0, .rank = who.CommanderRank});
    if (!who.IsIconUseImageID) Util::SpriteTo(player->m_sprUserFace, who.IconKey);
    player->m_lblUserName->text =
        Util::MakeNameTagText("", who.GuildNick, who.Name, TagLook{EnumNameTagType::Field_UI, who.TagTarget});
    Util::MakeLevelUIForNameTag(lbl_Level, spr_LevelBG, who.Level, who.TagTarget);
    lbl_Position->text = isTarget ? Util::GetTextPosition(march.TargetPosX, march.TargetPosY)
                                  : Util::GetTextPosition(march.PosX, march.PosY);
    lbl_BattlePower->text = Util::MakeAmountString(PowerOf(march, isTarget), {.fullset = true});
    // Only the attacking side can carry the group mark, so a target never shows it, whatever the
    // march is.
    const bool isGroup = !isTarget && (march.IsRallyLeader() || march.InvaderInfo.IsSpecialType());
    go_RallyBattle->setActive(isGroup);
    // The size of an enemy's rally isn't known.
    lbl_RallyMemberCount->text =
        isEnemy ? "?"
                : std::to_string(Field::FieldTaskContainer().GetRallyMemberCount(march.RallyInfo.LeaderFieldTaskID));
}

void GoToSide(const FieldTaskObj& march, bool isTarget, bool click) {
    Util::ShowOnField(
        {.cell = isTarget ? FieldCell{march.TargetPosX, march.TargetPosY} : FieldCell{march.PosX, march.PosY},
         .target = isTarget ? march.DefenderID : march.AttackerID,
         .click = click});
}

}  // namespace game
