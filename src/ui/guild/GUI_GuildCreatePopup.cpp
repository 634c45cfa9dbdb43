/*
 * Holds the player's choice of language and flag for a new guild, checks the form and sends the
 * request to create it. OnOpened sets the defaults; the two choice buttons change m_languages or
 * m_nationality and redraw through ShowChoice. The name and tag are read from the inputs only when
 * the create button is tapped. That handler doesn't close the popup: the guild-join event bound in
 * OnBuilt does.
 */
#include "ui/guild/GUI_GuildCreatePopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/math/Random.h"
#include "data/shown/GuildMark.h"
#include "data/shown/Language.h"
#include "data/tables/CLIENT_GUILD_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/guild/GuildLanguage.h"
#include "model/guild/GuildManager.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/controls/Controls.h"
#include "ui/guild/GUI_GuildNationalityPopup.h"
#include "ui/messages/MessageBox.h"

namespace game {

void GUI_GuildCreatePopup::OnBuilt() {
    using Me = GUI_GuildCreatePopup;
    Draws(&Me::ShowChoice);
    Draws(&Me::ShowPrice, {ID::DATA_BASE_INFO_RESOURCEPOINT});
    BindControlEvent(btn_Language, &Me::OnClickLanguage);
    BindControlEvent(btn_Nationality, &Me::OnClickNationality);
    BindControlEvent(btn_Create, &Me::OnClickCreate);
    CloseOn({ID::UPDATE_DATA_BASE_INFO_GUILD_JOIN});  // the new guild, or another one that has accepted the player
}
void GUI_GuildCreatePopup::OnOpened(const Param&) {
    const eLANGUAGE_CODE own = Language::Instance().GetLanguageCode();
    const bool isOffered = std::ranges::count(Util::GetGuildUseLanguageTypeList(), own) > 0;
    m_languages = {0};  // 0: all languages
    // The player's own language goes to the front and so becomes the default: the list is {own,
    // 0}, or just {0} if his language isn't offered. It is never empty, which front() relies on.
    if (isOffered && own != eLANGUAGE_CODE::NONE) m_languages.insert(m_languages.begin(), static_cast<int>(own));
    m_nationality = Util::GetNationalityOfPhone();
}
void GUI_GuildCreatePopup::ShowChoice() {
    lbl_Language->text = Util::GetLanguageName(m_languages.front());
    Util::SpriteTo(spr_Nationality, Util::GetGuildNationalitySpriteKey(m_nationality));
}
void GUI_GuildCreatePopup::ShowPrice() {
    ShowCost(lbl_Price, COMMON_CONST_INFO::GUILD_CREATE_COST, EnumResourcePoint::Gold);
}

void GUI_GuildCreatePopup::OnClickLanguage() {
    // A tap turns {own, 0} into {0, own}, and the next one turns it back. A list of one entry
    // stays as it is.
    std::ranges::rotate(m_languages, m_languages.begin() + 1);
    ShowChoice();
}
void GUI_GuildCreatePopup::OnClickNationality() {
    Open<GUI_GuildNationalityPopup>(
        {.nationality = m_nationality, .onChosen = {this, &GUI_GuildCreatePopup::OnNationality}});
}
void GUI_GuildCreatePopup::OnNationality(int nationality) {
    m_nationality = nationality;
    ShowChoice();
}
void GUI_GuildCreatePopup::OnClickCreate() {
    using enum GuildManager::FailedReason;
    auto reason = GuildManager::CanCreateGuild();
    if (reason == CREATE_GUILD__LACK_OF_CONSUMPTION) {
        return MessageBox::ShowGotoResourceRequirement<GUI_GuildCreatePopup>(EnumResourcePoint::Gold);
    }
    const std::string name = ipt_Name->value, nickName = ipt_NickName->value;
    // Runs only if no reason was found above, so that an earlier refusal isn't overwritten.
    if (reason == NONE) reason = GuildManager::CanSetTextGuild(name, nickName, "");
    if (reason != NONE) return GuildManager::ShowFailedMessage(reason);
    AskOnce<proto::GS_GUILD_CREATE_ACK>([&] {
        const auto& marks = CLIENT_GUILD_INFO::Instance();
        const auto any = [](int count) { return static_cast<int>(RandomBelow(static_cast<std::size_t>(count))); };
        // The tag comes before the name here, but after it in CanSetTextGuild. Both are strings,
        // so the compiler won't notice a swap.
        return SendHandle::SendGS_GUILD_CREATE_REQ(nickName, name, "", any(marks.GetSymbolCount()),
                                                   any(marks.GetBackgroundCount()), m_languages.front(), m_nationality);
    });
}

static const Named<GUI_GuildCreatePopup> s_named;

}  // namespace game
