/*
 * Lists, adds, renames, deletes and shares bookmarks of the player and his guild, and moves the
 * camera to them. A selected tab leads to OnPage, which shows the matching page and fills it; the
 * five list tabs share one sheet that ShowPlaces rebuilds from both containers. For a new
 * bookmark, ShowChoice draws the chosen type and icon and asks ReasonAgainst whether the button is
 * usable, and OnClickRegister asks again before sending. Changes leave as requests, and the lists
 * are redrawn from the containers. Renaming has its own popup, which looks its bookmark up by id
 * whenever it needs it and closes on the answer.
 */
#include "ui/field/GUI_BookmarkPopup.h"

#include "core/GameFlow.h"
#include "core/content/Defines.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "data/typed/AsWritten.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/chat/ChatParser.h"
#include "model/field/BookMarkContainer.h"
#include "model/guild/GuildBookmarkContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "net/proto/GS_GUILD.h"
#include "net/proto/GS_USER.h"
#include "platform/device/ZQPlugin.h"
#include "platform/web/TranslateHelper.h"
#include "requests/Chat.h"
#include "requests/Guild.h"
#include "requests/Player.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "world/camera/GameCameraController.h"
#include "world/field/SeamlessManager.h"
#include "world/sound/SoundManager.h"

namespace game {

// Indexed by Page, so the order must follow that enum, with one text for each of the eight tabs;
// ShowTexts reads the array by tab number without a check.
constexpr std::string_view kTabTexts[] = {"COMMON_BOOKMARK_TAB_ALL",      "COMMON_BOOKMARK_TAB_POSITION",
                                          "COMMON_BOOKMARK_ADD_GUILD",    "COMMON_BOOKMARK_TAB_FRIEND",
                                          "COMMON_BOOKMARK_TAB_ENEMY",    "COMMON_BOOKMARK_MOVE",
                                          "COMMON_BOOKMARK_ADD_BOOKMARK", "COMMON_SHARE_BOOKMARK"};
// Where a new bookmark goes. For a guild bookmark the kind given here is not sent: the chosen icon
// supplies it instead.
struct KeptAs {
    bool isGuilds;
    EnumBookmarkKind kind;
};
// Indexed by m_type, the number of the chosen type button, so it needs kTypes rows in the order of
// those buttons. Type 2, for example, goes to the player's own bookmarks as Friend.
constexpr KeptAs kKept[] = {{false, EnumBookmarkKind::Preference},
                            {true, EnumBookmarkKind::None},
                            {false, EnumBookmarkKind::Friend},
                            {false, EnumBookmarkKind::Enermy}};
// Icon buttons count from 0 but kinds from 1: icon 0 gives kind 1, and icon 3, the last, gives
// kind 4.
static EnumGuildBookmarkKind IconKind(int icon) {
    return static_cast<EnumGuildBookmarkKind>(icon + 1);
}

// Keeps the source text beside the result, so that a bookmark renamed since then can be
// recognized.
struct Translation {
    std::string name;  // the text that was translated
    TransData result;
};
static HashMap<ObjID, Translation> s_translations;  // kept as long as the game runs
// Finds a translation that still fits: the bookmark must have the name that was translated, and
// the result must be in the language now in use. Otherwise the answer is null, and the next
// request overwrites the old entry.
static const Translation* TranslationOf(const ObjID& id, std::string_view name) {
    const auto known = s_translations.find(id);
    const bool isFresh = known != s_translations.end() && known->second.name == name &&
                         known->second.result.dstLanguage == TranslateHelper::GetTranslateCode();
    return isFresh ? &known->second : nullptr;
}

// Rank R4 or higher is needed. Without a member entry for the player the answer is false, so
// callers need no check of their own before asking.
static bool MayChangeGuilds() {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    return me && me->Rank >= EnumGuildMemberRank::R4;
}
static void Toast(std::string_view textKey) {
    ToastMessage::Show(Util::Text(textKey));
}

void GUI_BookmarkPopup::OnBuilt() {
    using Me = GUI_BookmarkPopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowTexts);
    Draws(&Me::ShowPlaces, {ID::DATA_BASE_INFO_BOOKMARK, ID::DATA_BASE_INFO_GUILD_BOOKMARK});
    // Bookmarks that come or go change more than the lists: they also decide which icons are taken
    // and whether there is room for another, so the register page listens to the same data.
    Draws(&Me::ShowChoice, {ID::DATA_BASE_INFO_BOOKMARK, ID::DATA_BASE_INFO_GUILD_BOOKMARK});
    tabs.Bind(this, &Me::OnPage);
    m_closeButtons = {btn_close};
    BindSheetEvent(sheetList_bookmark, eSheetEvent::ItemClicked, &Me::OnClickPlace);
    BindSheetEvent(sheetList_bookmark, eSheetEvent::ItemNotify, &Me::OnClickPlaceButton);
    input_xPos->validation = input_yPos->validation = InputValidation::Integer;
    BindControlEvent(btn_move, &Me::OnClickMove);
    for (int i = 0; i < static_cast<int>(btn_arrayRegisterType.size()); ++i) {
        BindControlEvent(btn_arrayRegisterType[static_cast<std::size_t>(i)], &Me::OnChooseType, i);
    }
    for (int i = 0; i < static_cast<int>(btn_arrayIconGuildType.size()); ++i) {
        BindControlEvent(btn_arrayIconGuildType[static_cast<std::size_t>(i)], &Me::OnChooseIcon, i);
    }
    // An edited name can become too long, empty or valid again, so the register button is judged
    // anew.
    BindControlEvent(input_name, &Me::ShowChoice);
    BindControlEvent(btn_register, &Me::OnClickRegister);
    btn_register->allowOnClickEventWhenDisabled = true;  // a click then says why
    BindControlEvent(btn_share2Server, &Me::OnClickShare, ShareWith::Server);
    BindControlEvent(btn_share2Guild, &Me::OnClickShare, ShareWith::Guild);
    BindControlEvent(btn_share2Cpy, &Me::OnClickShare, ShareWith::Clipboard);
}
void GUI_BookmarkPopup::Begin() {
    input_xPos->value = std::to_string(User::Instance().PosX);
    input_yPos->value = std::to_string(User::Instance().PosY);
    // Forgets only which translations the player wished to see. The results stay in
    // s_translations, so asking for one again needs no new request while it still fits.
    m_translated.clear();
    tabs.Select(m_param.page);
}
void GUI_BookmarkPopup::OnOpened(const Param&) {
    if (!GameFlow::IsAt(StageType::StageField)) Close();
}
void GUI_BookmarkPopup::ShowTexts() {
    for (int tab = 0; tab < tabs.Count(); ++tab) tabs.Tab(tab)->SetTitleText(Util::Text(kTabTexts[tab]));
    lbl_moveTitle->text = Util::Text("COMMON_BOOKMARK_NOTICE_CAN_ENTER_COORDINATE");
    lbl_position->text = Util::TextFormat("MAIL_UI_POSITION", m_param.cell.x, m_param.cell.y);
    std::size_t icon = 0;
    // Labels are filled in table order, and rows beyond the last label are ignored.
    for (const auto& row : COMMON_GUILD_INFO::Instance().GetBOOKMARKICON()) {
        if (icon < lbl_iconGuildName.size()) lbl_iconGuildName[icon++]->text = Util::Text(row.Name);
    }
}
void GUI_BookmarkPopup::OnPage(int page) {
    // Relies on the order of Page: whatever comes before Move is a list and uses the same page
    // object with other rows.
    Show(go_bookmarkPage, page < Move);
    Show(go_movePage, page == Move);
    Show(go_registerPage, page == Register);
    Show(go_sharePage, page == Share);
    if (page == Share) {
        input_xPos_share->value = std::to_string(m_param.cell.x);
        input_yPos_share->value = std::to_string(m_param.cell.y);
    }
    if (page == Register) {
        // Each visit to the register page starts over with the first type, the first icon and a
        // newly proposed name, so earlier input there is dropped.
        m_type = m_icon = 0;
        const bool hasName = !m_param.guildNick.empty() || !m_param.name.empty();
        const std::string level = m_param.level > 0 ? std::to_string(m_param.level) : "";  // gem mines have none
        // A place with neither a name nor a guild is proposed under its position, set in square
        // brackets.
        input_name->value = hasName ? Util::MakeNameTagText(level, m_param.guildNick, m_param.name)
                                    : "[" + Util::TextFormat("MAIL_UI_POSITION", m_param.cell.x, m_param.cell.y) + "]";
        ShowChoice();
    }
    // Returns at once for the pages from Move on. For a list, the view then goes back to the top,
    // so that the scroll position of one tab isn't carried over to the next.
    ShowPlaces();
    sheetList_bookmark->SetViewPositionToItemAt(0);
}

// Lists of bookmarks

void GUI_BookmarkPopup::ShowPlaces() {
    const int page = tabs.Selected();
    if (page >= Move) return;
    std::vector<ItemData> rows;
    // Serves both kinds of bookmark, whose types differ but have the same fields. ItemData::name
    // stays the original even if a translation is shown, because translations are requested from
    // it and compared with it.
    const auto add = [&](const auto& mark, std::string_view icon) {
        // A translation left from an earlier opening isn't shown by itself; the player must have
        // asked for it since the last Begin.
        const Translation* const known =
            m_translated.contains(mark.MyObjID) ? TranslationOf(mark.MyObjID, mark.Name) : nullptr;
        rows.push_back({mark.MyObjID,
                        mark.Name,
                        known ? known->result.dstText : mark.Name,
                        std::string(icon),
                        {mark.PosX, mark.PosY}});
    };
    if (page == All || page == OfGuild) {
        for (const auto& [id, mark] : MyGuild::GuildBookmarkContainer().Repository()) {
            const auto* const row = COMMON_GUILD_INFO::Instance().GetBOOKMARKICON(static_cast<int>(mark->Kind));
            add(*mark, row ? row->SpriteKey : "");
        }
    }
    for (const auto& [id, mark] : User::BookMarkContainer().Repository()) {
        // None of these conditions holds on the guild's page, so the player's own bookmarks are
        // left out there.
        const bool isListed = page == All || (page == Preference && mark->Kind == EnumBookmarkKind::Preference) ||
                              (page == Friend && mark->Kind == EnumBookmarkKind::Friend) ||
                              (page == Enemy && mark->Kind == EnumBookmarkKind::Enermy);
        if (isListed) add(*mark, "SPR_USER_BOOKMARK_ICON");
    }
    sheetList_bookmark->ShowItems<Block>(std::move(rows), &ItemData::id);
}
void GUI_BookmarkPopup::Block::OnInitialized() {
    NotifyOnClick(btn_delete, kDelete);
    NotifyOnClick(btn_modify, kRename);
    NotifyOnClick(btn_translation, kTranslate);
}
void GUI_BookmarkPopup::Block::OnUpdatedBlock(const ItemData& item) {
    lbl_position->text = Util::TextFormat("COMMON_BOOKMARK_COORDINATE_X_Y", item.cell.x, item.cell.y);
    lbl_markName->text = Util::AsWritten(item.shownName);
    // Cleared first, so that a row that showed another bookmark before doesn't start out with that
    // one's icon.
    spr_BookMark->spriteName = {};
    Util::SpriteTo(spr_BookMark, item.icon);
    Show(btn_translation, item.IsGuilds());
}

// Cells lie flat in the world: x stays x, and y becomes the third coordinate. Cell (120, 45) puts
// the camera at (120, 0, 45).
void GUI_BookmarkPopup::GoTo(FieldCell cell) {
    GameCameraController::TroopObjID = {};
    GameCameraController::SetPosition(Vec3(cell.x, 0, cell.y));
    Close();
}
void GUI_BookmarkPopup::OnClickPlace(ItemData& item) {
    if (item.cell.IsOnMap()) GoTo(item.cell);
}
// Translating comes before the rank check because it changes nothing in the guild's bookmark.
// Renaming and deleting a guild bookmark need the rank; the player's own bookmarks don't.
void GUI_BookmarkPopup::OnClickPlaceButton(ItemData& item, int button) {
    if (button == Block::kTranslate) {
        // Must be noted before ShowPlaces runs, which looks for translations only of the ids in
        // this set.
        m_translated.insert(item.id);
        if (TranslationOf(item.id, item.name)) return ShowPlaces();
        // Takes copies of id and name, because the rows may have been replaced by the time the
        // answer comes. The result is stored with the name that was sent: if the bookmark was
        // renamed meanwhile, TranslationOf rejects it and the new name is shown untranslated.
        const auto translated = [this, id = item.id, name = item.name](const TransData& result) {
            s_translations[id] = {name, result};
            ShowPlaces();
        };
        return TranslateHelper::Instance().Translate(item.name, {*this, translated});
    }
    if (item.IsGuilds() && !MayChangeGuilds()) {
        // A player without a member entry gets no message, as the text is about a rank that is too
        // low.
        if (GuildMemberContainer::MyMember()) Toast("E_BOOKMARK_NOT_ENOUGH_RANK");
        return;
    }
    if (button == Block::kRename) {
        SoundManager::Play_SFX(kClickSound);
        return void(Open<GUI_BookmarkModifiedPopup>({.bookmark = item.id}));
    }
    const auto answered = [this, id = item.id](const MessageBox::Feedback& answer) {
        if (answer.Yes()) Delete(id);
    };
    MessageBox::Show(Util::Text("COMMON_BOOKMARK_UI_DELETE_POPUP_NAME"),
                     Util::Text("COMMON_BOOKMARK_UI_DELETE_POPUP_DESC"), {*this, answered},
                     {Util::Text("COMMON_UI_GUILD_UP_GROUP_DELETE"), Util::Text("COMMON_UI_TEXT_010")});
}
// Sends the request only; the row stays until the container has changed and ShowPlaces draws the
// list again. Kind 1 marks an id of the guild, as in ItemData::IsGuilds.
void GUI_BookmarkPopup::Delete(ObjID id) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_ELIMINATION);
    if (id.KIND() == 1) {
        AskOnceFor<proto::GS_GUILD_BOOKMARK_DELETE_ACK>(id.DatabaseID(), SendHandle::SendGS_GUILD_BOOKMARK_DELETE_REQ,
                                                        id);
    } else {
        AskOnceFor<proto::GS_USER_BOOKMARK_DELETE_ACK>(id.DatabaseID(), SendHandle::SendGS_USER_BOOKMARK_DELETE_REQ,
                                                       id);
    }
}

// Going to coordinates

static std::optional<FieldCell> CellIn(const Input& x, const Input& y) {
    // Both fields must hold a number, or there is no cell. The result can still lie outside the
    // map, so callers check IsOnMap themselves.
    const auto column = ParseNumber<int>(*x.value), row = ParseNumber<int>(*y.value);
    return column && row ? std::optional(FieldCell{*column, *row}) : std::nullopt;
}
void GUI_BookmarkPopup::OnClickMove() {
    const auto cell = CellIn(*input_xPos, *input_yPos);
    if (!cell) return;
    if (!cell->IsOnMap()) return Toast("COMMON_BOOKMARK_MOVE_FAIL_NOTICE");
    // The icon view gets a new target zoom as well as a new position. This has to come before
    // GoTo, which closes the popup.
    if (SeamlessManager::LODViewType() == EnumLODViewType::Icon) {
        GameCameraController::SetTargetZoom(SeamlessManager::ZoomMin);
    }
    GoTo(*cell);
}

// Adding a bookmark

void GUI_BookmarkPopup::OnChooseType(int type) {
    m_type = type;
    ShowChoice();
}
void GUI_BookmarkPopup::OnChooseIcon(int icon) {
    m_icon = icon;
    ShowChoice();
}
// Draws the whole choice again from m_type, m_icon and the typed name, so it can run after any
// change to them. The icons appear only for the guild's type.
void GUI_BookmarkPopup::ShowChoice() {
    radio_register->SetTurnon(m_type);
    Show(radio_iconGuild, kKept[m_type].isGuilds);
    radio_iconGuild->SetTurnon(m_icon);
    for (std::size_t i = 0; i < btn_arrayIconGuildType.size(); ++i) {
        // A guild has at most one bookmark of each icon kind here, so icons already in use can't
        // be picked. The selected icon may itself be a taken one, for instance icon 0 right after
        // opening; ReasonAgainst then refuses it.
        const bool isTaken =
            MyGuild::GuildBookmarkContainer().GetDataByBookmarkKind(IconKind(static_cast<int>(i))) != nullptr;
        SetUsable(btn_arrayIconGuildType[i], !isTaken);
        Show(spr_arrayIconDimmed[i], isTaken);
    }
    SetUsable(btn_register, m_param.cell.IsOnMap() && ReasonAgainst().empty());
}
static std::string_view ReasonAgainstName(const std::string& name) {
    // Counts UTF-16 units, so a character outside the basic plane, such as many emoji, counts as
    // two. A length equal to the constant is already refused: if it were 20, the longest name
    // would have 19 units.
    if (std::ssize(ToUtf16(name)) >= COMMON_CONST_INFO::BOOKMARK_NAME_LENGTH_MAX) {
        return "E_BOOKMARK_LETTER_LIMIT_OVER";
    }
    return name.empty() ? "COMMON_BOOKMARK_NON_NAME" : "";
}
// The first reason found is the one shown, so the order matters: the name, then room in the list,
// and for the guild also place, icon and rank. The returned views point to literals and stay valid
// after the call.
std::string_view GUI_BookmarkPopup::ReasonAgainst() const {
    const std::string_view ofName = ReasonAgainstName(input_name->value);
    if (!ofName.empty()) return ofName;
    if (!kKept[m_type].isGuilds) {
        const bool isFull = User::BookMarkContainer().Count() >= COMMON_CONST_INFO::BOOKMARK_COUNT_MAX;
        return isFull ? "COMMON_BOOKMARK_NOTICE_BOOKMARK_FULL" : "";
    }
    // Comes before the guild's bookmarks are examined, so that a player without a guild is told
    // that rather than something about his rank.
    if (!MyGuild::Exists()) return "E_GUILD_NOT_FOUND";
    const auto& marks = MyGuild::GuildBookmarkContainer();
    if (marks.Count() >= COMMON_CONST_INFO::BOOKMARK_GUILD_COUNT_MAX) {
        return "COMMON_GUILD_BOOKMARK_NOTICE_BOOKMARK_FULL";
    }
    if (marks.GetDataByPos(m_param.cell.x, m_param.cell.y)) return "E_GUILD_BOOKMARK_ALREADY_EXIST_POS";
    if (marks.GetDataByBookmarkKind(IconKind(m_icon))) return "E_GUILD_BOOKMARK_ALREADY_EXIST_TYPE";
    return MayChangeGuilds() ? "" : "E_BOOKMARK_NOT_ENOUGH_RANK";
}
void GUI_BookmarkPopup::OnClickRegister() {
    if (!m_param.cell.IsOnMap()) return;
    // Needed although the button is drawn as disabled, because it passes on clicks even then; this
    // is where the player learns why.
    if (const std::string_view reason = ReasonAgainst(); !reason.empty()) return Toast(reason);
    const auto& [x, y] = m_param.cell;
    // The kind that is sent has two sources: for the guild the icon's kind, otherwise the list
    // that the type stands for.
    if (kKept[m_type].isGuilds) {
        AskOnce<proto::GS_GUILD_BOOKMARK_CREATE_ACK>(SendHandle::SendGS_GUILD_BOOKMARK_CREATE_REQ,
                                                     static_cast<int>(IconKind(m_icon)), *input_name->value, x, y,
                                                     m_param.object);
    } else {
        AskOnce<proto::GS_USER_BOOKMARK_CREATE_ACK>(SendHandle::SendGS_USER_BOOKMARK_CREATE_REQ,
                                                    static_cast<int>(kKept[m_type].kind), *input_name->value, x, y,
                                                    m_param.object);
    }
}

// Sharing a place

void GUI_BookmarkPopup::OnClickShare(ShareWith whom) {
    const auto cell = CellIn(*input_xPos_share, *input_yPos_share);
    if (!cell || !cell->IsOnMap()) return;
    if (whom == ShareWith::Clipboard) {
        // Gives, for example, <120,45> for column 120 and row 45.
        ZQPlugin::CopyStringToClipboard("<" + std::to_string(cell->x) + "," + std::to_string(cell->y) + ">");
        Toast("COMMON_SHARE_BOOKMARK_NOTICE_COORD_COPY");
    } else {
        // The more specific subName wins if there is one; otherwise name is shared, which may be
        // empty.
        const std::string& name = m_param.subName.empty() ? m_param.name : m_param.subName;
        const std::string text =
            ChatParser::GenerateShareMsg(m_param.object, m_param.level, m_param.guildNick, name, *cell);
        const auto send = whom == ShareWith::Server ? &SendHandle::SendChatToAll : &SendHandle::SendChatToGuild;
        send(text, "", eChatSystemType::CHATTYPE_COORD_SHARE);
    }
    Close();
}

static const Named<GUI_BookmarkPopup> s_named;

// Renaming a bookmark

struct KeptPlace {
    // The part that both kinds of bookmark have in common, copied out so that the rename popup
    // needn't tell them apart when it reads them.
    std::string name;
    FieldCell cell;
};
// Picks the container by the kind of the id. Nothing is returned if the bookmark is gone, which
// can happen while the rename popup is open.
static std::optional<KeptPlace> Find(const ObjID& id) {
    const auto read = [](const auto& mark) {
        return mark ? std::optional(KeptPlace{mark->Name, {mark->PosX, mark->PosY}}) : std::nullopt;
    };
    return id.KIND() == 1 ? read(MyGuild::GuildBookmarkContainer().GetData(id))
                          : read(User::BookMarkContainer().GetData(id));
}
void GUI_BookmarkModifiedPopup::OnBuilt() {
    using Me = GUI_BookmarkModifiedPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(btn_register, &Me::OnClickRegister);
    // Either answer closes the popup, whichever kind of bookmark was renamed.
    ReceiveAnswer(&Me::OnRenamed<proto::GS_USER_BOOKMARK_MODIFY_ACK>);
    ReceiveAnswer(&Me::OnRenamed<proto::GS_GUILD_BOOKMARK_MODIFY_ACK>);
}
void GUI_BookmarkModifiedPopup::OnOpened(const Param&) {
    const auto place = Find(m_param.bookmark);
    if (!place) return Close();
    // Set here and not in ShowAll, so that drawing again can't overwrite what the player has
    // typed.
    input_name->value = place->name;
}
void GUI_BookmarkModifiedPopup::ShowAll() {
    const auto place = Find(m_param.bookmark);
    if (!place) return;
    lbl_position->text = Util::TextFormat("MAIL_UI_POSITION", place->cell.x, place->cell.y);
}
void GUI_BookmarkModifiedPopup::OnClickRegister() {
    // Looked up again, since the bookmark may have been deleted since the popup opened; the click
    // then does nothing.
    const auto place = Find(m_param.bookmark);
    if (!place || !GameFlow::IsAt(StageType::StageField)) return;
    const std::string name = input_name->value;
    if (const std::string_view reason = ReasonAgainstName(name); !reason.empty()) return Toast(reason);
    // The request carries the position along with the name, so the present one is sent back
    // unchanged.
    const auto& [x, y] = place->cell;
    if (m_param.bookmark.KIND() == 1) {
        AskOnce<proto::GS_GUILD_BOOKMARK_MODIFY_ACK>(SendHandle::SendGS_GUILD_BOOKMARK_MODIFY_REQ, m_param.bookmark,
                                                     name, x, y);
    } else {
        AskOnce<proto::GS_USER_BOOKMARK_MODIFY_ACK>(SendHandle::SendGS_USER_BOOKMARK_MODIFY_REQ, m_param.bookmark, name,
                                                    x, y);
    }
}

static const Named<GUI_BookmarkModifiedPopup> s_named2;

}  // namespace game
