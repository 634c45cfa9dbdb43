/*
 * Picks what to mark from the category of the owner's id: bases get the player's portrait or a
 * wanted mark, guild buildings a flag, and cities no mark of their own but a time count plate
 * during a siege. Draw sets the marks and leaves the guild's to ShowGuild. The count plate is a
 * separate HUD on the same world object, so OnClosed has to close it too.
 */
#include "ui/hud/GUI_HUD_Field_Headup.h"

#include "data/shown/LocalizedSprite.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectUIData.h"
#include "model/player/UserBaseData.h"
#include "ui/hud/GUI_HUDTimeCountPlate.h"
#include "ui/system/WorldGUIManager.h"

namespace game {

void GUI_HUD_Field_Headup::OnBuilt() {
    Draws(&GUI_HUD_Field_Headup::Draw, {ID::UPDATE_COMMANDER_PORTRAIT});
}
void GUI_HUD_Field_Headup::Draw() {
    const EnumCategory category = OwnerObjID().Category();
    const bool isBase = category == EnumCategory::IsleUser || category == EnumCategory::IsleOutpost;
    const bool isMine = isBase && Field::FieldObjectContainer().IsMyFieldObject(OwnerObjID());
    // The player's own base is left out, so the portrait and the wanted mark never show together.
    const bool isWanted = isBase && !isMine && Field::FieldObjectContainer().IsWantedFieldObject(OwnerObjID());
    const bool isCity = category == EnumCategory::City;
    if (!isMine && !isWanted && !isCity && category != EnumCategory::GuildBuilding) return Close();
    Show(m_goMyObj, isMine);
    Show(m_goWantedObj, isWanted);
    // Stays hidden if ShowGuild finds no valid data, so a redraw can't leave an old flag behind.
    Show(m_goGuildObj, false);
    if (isMine) Util::SetPortraitRound(m_sprMyPortrait, m_MyCustomPortrait, User::UserBaseData().GetUsingPortraitID());
    // An owner without city data counts as one without a siege.
    const auto city = Field::FieldObjectContainer().GetData<FODCity>(OwnerObjID());
    GUIScene::WorldGUIManager()->KeepHUD<GUI_HUDTimeCountPlate>(WorldObject(), city && city->HasSiegeWar(),
                                                                {.isOverIcon = true});
    if (category == EnumCategory::GuildBuilding) ShowGuild();
}
void GUI_HUD_Field_Headup::ShowGuild() {
    const auto guild =
        Util::MakeFieldObjectUIData_FieldObject(OwnerObjID(), Util::FieldObjectInfoForUI::UIType::UI_NameTag);
    if (!guild.IsValid) return;
    Show(m_goGuildObj, true);
    m_lblGuildNick->text = Util::MakeTextGuildNickTagOnly(guild.GuildNick);
    Util::SpriteTo(m_sprGuildFlagBG, guild.GuildMarkBGKey);
    Util::SpriteTo(m_sprGuildFlagSymbol, guild.GuildMarkIconKey);
}
void GUI_HUD_Field_Headup::OnClosed(bool) {
    GUIScene::WorldGUIManager()->CloseHUD<GUI_HUDTimeCountPlate>(WorldObject());
}

static const Named<GUI_HUD_Field_Headup> s_named;

}  // namespace game
