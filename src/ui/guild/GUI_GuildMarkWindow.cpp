/*
 * Lets the player put together a guild mark from three tables, shows it large as a preview, and
 * asks the server for the change. Everything turns on m_chosen: OnOpened fills it, a tap on a row
 * replaces one part of it, ShowAll draws the sheets and preview from it, and OnClickChange sends
 * it. The guild's own mark is not altered here; ShowAll is registered for the guild's base info
 * and compares against that.
 */
#include "ui/guild/GUI_GuildMarkWindow.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/GuildMark.h"
#include "data/tables/CLIENT_GUILD_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"

namespace game {

// Symbol and background are both taken out of the single GuildMark value, while the colour is a
// field of its own.
GUI_GuildMarkWindow::Mark GUI_GuildMarkWindow::OfGuild() {
    const GuildBaseInfoObj& guild = MyGuild::BaseInfo();
    return {Util::GetGuildMarkSymbolValue(guild.GuildMark), Util::GetGuildMarkBackGroundValue(guild.GuildMark),
            guild.SymbolColor};
}

void GUI_GuildMarkWindow::OnBuilt() {
    using Me = GUI_GuildMarkWindow;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_GUILD_BASEINFO});
    Draws(&Me::ShowPrice, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    for (const auto& sheet : {sheet_Symbols, sheet_Backgrounds, sheet_LandColors}) {
        BindSheetEvent(sheet, eSheetEvent::ItemClicked, &Me::OnChoose);
    }
    BindControlEvent(btn_Change, &Me::OnClickChange);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildMarkWindow::OnOpened(const Param& param) {
    OwnGuildWindow::OnOpened(param);
    // Without a Mark in the parameter, the window starts from the guild's present mark.
    const Mark* const chosen = param.As<Mark>();
    m_chosen = chosen ? *chosen : OfGuild();
}

// A kind without a row gives a default colour instead of reading through a null row.
static engine::Color LandColor(int kind) {
    const auto* const row = COMMON_GUILD_INFO::Instance().GetSYMBOLCOLOR(kind);
    return row ? row->ColorRGB() : engine::Color();
}
// Parts of the guild's present mark may no longer be offered. The player has to choose them again.
static bool IsThere(const GUI_GuildMarkWindow::Mark& mark) {
    // All three kinds need a row; one missing part is enough to keep the change button unusable.
    const auto& marks = CLIENT_GUILD_INFO::Instance();
    return marks.GetMARKSYMBOL(mark.symbol) && marks.GetMARKBACKGROUND(mark.background) &&
           COMMON_GUILD_INFO::Instance().GetSYMBOLCOLOR(mark.color);
}
void GUI_GuildMarkWindow::ShowAll() {
    // One routine fills all three sheets. The member pointer says which field of Mark a sheet
    // stands for, and it travels in each row, so that Block and OnChoose can tell the sheets apart
    // without separate handlers.
    const auto show = [this](UISheet& sheet, const auto& table, int Mark::*part) {
        std::vector<ItemData> rows;
        for (const auto& row : table) {
            const int kind = static_cast<int>(row.KIND);
            rows.push_back({part, kind, kind == m_chosen.*part});
        }
        // Just the colours are put in order of kind; symbols and backgrounds keep the order of
        // their tables.
        if (part == &Mark::color) std::ranges::sort(rows, {}, &ItemData::kind);
        sheet.ShowItems<Block>(std::move(rows), &ItemData::kind);
    };
    show(*sheet_Symbols, CLIENT_GUILD_INFO::Instance().GetMARKSYMBOL(), &Mark::symbol);
    show(*sheet_Backgrounds, CLIENT_GUILD_INFO::Instance().GetMARKBACKGROUND(), &Mark::background);
    show(*sheet_LandColors, COMMON_GUILD_INFO::Instance().GetSYMBOLCOLOR(), &Mark::color);
    Util::SpriteTo(spr_Symbol, Util::GetGuildMarkSymbolSpriteKey(m_chosen.symbol, Util::SpriteSize::Big));
    Util::SpriteTo(spr_Background, Util::GetGuildMarkBackGroundSpriteKey(m_chosen.background, Util::SpriteSize::Big));
    spr_LandColor->color = LandColor(m_chosen.color);
    // A mark equal to the present one can't be bought again, so the price is not spent on nothing.
    SetUsable(btn_Change, m_chosen != OfGuild() && IsThere(m_chosen));
}
void GUI_GuildMarkWindow::Block::OnUpdatedBlock(const ItemData& item) {
    if (item.part == &Mark::color) {
        spr_Mark->color = LandColor(item.kind);
    } else {
        const bool isSymbol = item.part == &Mark::symbol;
        Util::SpriteTo(spr_Mark, isSymbol ? Util::GetGuildMarkSymbolSpriteKey(item.kind, Util::SpriteSize::Icon)
                                          : Util::GetGuildMarkBackGroundSpriteKey(item.kind, Util::SpriteSize::Icon));
    }
    Show(go_Selected, item.isChosen);
}
void GUI_GuildMarkWindow::OnChoose(ItemData& item) {
    // Writes just the field that the row stands for: with {symbol 2, background 5, color 1}, a tap
    // on symbol 7 gives {7, 5, 1}. The redraw must follow, since isChosen is worked out in
    // ShowAll.
    m_chosen.*item.part = item.kind;
    ShowAll();
}

// The price

static EnumResourcePoint Currency() {
    // The table holds the currency as a plain number. The price label and the check before the
    // request both use this, so they agree on what is paid.
    return static_cast<EnumResourcePoint>(int{COMMON_CONST_INFO::GUILD_MARK_CHANGE_RESOURCE});
}
void GUI_GuildMarkWindow::ShowPrice() {
    ShowCost(lbl_Price, COMMON_CONST_INFO::GUILD_MARK_CHANGE_COST, Currency());
}
void GUI_GuildMarkWindow::OnClickChange() {
    // Holding exactly the cost is enough. If there is less, no request goes out, and m_chosen is
    // handed along in the form that OnOpened accepts as the first choice.
    if (User::ResourcePointContainer().GetAmount(Currency()) < COMMON_CONST_INFO::GUILD_MARK_CHANGE_COST) {
        return MessageBox::ShowGotoResourceRequirement<GUI_GuildMarkWindow>(Currency(), m_chosen);
    }
    AskOnce<proto::GS_GUILD_CHANGE_MARK_ACK>(SendHandle::SendGS_GUILD_CHANGE_MARK_REQ, m_chosen.symbol,
                                             m_chosen.background, m_chosen.color);
}

static const Named<GUI_GuildMarkWindow> s_named;

}  // namespace game
