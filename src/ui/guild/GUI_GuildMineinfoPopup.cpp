/*
 * Fills a popup about one gem mine from the field object's display data and the mine tables. The
 * first line holds the buff of the mine's position, the second its yield per hour, raised by guild
 * buffs if the mine is an ally's. The two come from separate lookups, by position and by the
 * mine's kind, so either line can be absent without the other.
 */
#include "ui/guild/GUI_GuildMineinfoPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/Amount.h"
#include "data/shown/BuffText.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "model/buffs/BuffContents.h"
#include "model/field/FODGemMine.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldObjectUIData.h"

namespace game {

void GUI_GuildMineinfoPopup::OnBuilt() {
    using Me = GUI_GuildMineinfoPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_OK, &Me::OnClickOK);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}

// Goes from the mine to its position and from there to the buffs listed for it. Returns null if
// the position has no row or none of its buffs is known.
static const IQDTBuff* FindBuffOf(const ObjID& id) {
    const auto mine = Field::FieldObjectContainer().GetData<FODGemMine>(id);
    // A mine that isn't among the field objects is looked up as position 0.
    const auto* const place = FIELD_CASE_JAM_MINE_INFO::GetPOSITION(mine ? mine->PositionKIND : 0);
    if (!place) return nullptr;
    for (const ObjID& buff : place->Buff) {
        // The first buff with a row is taken and later ones are ignored, as the popup has a single
        // line for it.
        if (const IQDTBuff* const row = COMMON_BUFF_INFO::Instance().GetQDTBuffData(buff)) return row;
    }
    return nullptr;
}
void GUI_GuildMineinfoPopup::ShowAll() {
    const auto look = Util::MakeFieldObjectUIData_FieldObject(m_param.mine, Util::FieldObjectInfoForUI::UIType::UI_00);
    Util::SpriteTo(spr_Building, look.BigKey);
    lbl_Title->text = look.Name;
    lbl_Name->text =
        Util::MakeNameTagText("", look.GuildNick, look.Name, TagLook{EnumNameTagType::Field, look.TagTarget});
    lbl_Desc->text = Util::TextFormat(
        "BASE_JAM_MINE_DESC", Util::GetDefaultGuildRankName(COMMON_CONST_INFO::GUILD_GEM_MINE_HARVEST_MEMBER_RANK));

    const IQDTBuff* const buff = FindBuffOf(m_param.mine);
    // Visibility is set in both directions, so a redraw also hides what an earlier one had shown.
    // This line uses the plain title, the next one the title beside the icon.
    Show(lines[0].lbl_Title, buff != nullptr);
    Show(lines[0].lbl_Value, buff != nullptr);
    Show(lines[0].lbl_IconTitle, false);
    Show(lines[0].spr_Icon, false);
    if (buff) {
        lines[0].lbl_Title->text = Util::BuffTitleString(buff);
        lines[0].lbl_Value->text = Util::BuffValueToString(buff, eBuffString::COLORED | eBuffString::DEFAULT);
    }

    const auto* const row = FIELD_CASE_JAM_MINE_INFO::GetTABLE(static_cast<std::int64_t>(m_param.mine.KIND()));
    Show(lines[1].lbl_Title, false);
    Show(lines[1].lbl_Value, row != nullptr);
    Show(lines[1].lbl_IconTitle, row != nullptr);
    Show(lines[1].spr_Icon, row != nullptr);
    // Must stay below the Show calls: without a row, the second line is hidden first and then
    // nothing is read from the null row.
    if (!row) return;
    constexpr std::uint64_t kYield = BuffContents::EffectID(EnumBuffCategory::ProfitPerTime, EnumCategory::Mine);
    const bool isOurs = look.TagTarget == EnumNameTagTarget::Ally;  // the guild's buffs apply to its own mines
    // For a mine that is not an ally's, the plain table value is shown, since the buffs at hand
    // are those of the player's guild and say nothing about another's.
    const std::int64_t gems =
        isOurs ? BuffContents::Guild.GetBuffedQuantity(kYield, row->GainForHour) : row->GainForHour;
    lines[1].lbl_IconTitle->text = Util::Text("BASE_UI_POWCAMP_DETAIL_DESC_12");
    Util::SetIcon(lines[1].spr_Icon, ObjID(EnumCategory::Resource, EnumResourcePoint::Dollar));
    lines[1].lbl_Value->text = Util::MakeAmountString(gems, {.fullset = true});
}

static const Named<GUI_GuildMineinfoPopup> s_named;

}  // namespace game
