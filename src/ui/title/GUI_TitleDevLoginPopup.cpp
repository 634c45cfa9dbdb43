/*
 * Lets a tester pick a server and account, then stores the choice in LocalData and passes the
 * account to the callback given to Open. OnBuilt loads the build's server addresses, ShowLastLogin
 * fills the inputs from the stored login, and ShowAll builds the server list and selects the row
 * that matches the typed address. m_authServerType ties these together: the saved list, the stored
 * login and the login server's address are all looked up by it, so it must be set before any of
 * them is read or written. OnConnect checks the inputs, saves them, closes the popup and only then
 * calls back.
 */
#include "ui/title/GUI_TitleDevLoginPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/GameFlow.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "data/local/LocalData.h"
#include "data/local/PlayerPrefsX.h"
#include "data/settings/NDataReader.h"
#include "engine/Named.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/GUIScene.h"

namespace game {
using enum EnumAuthServerType;

struct ServerType {
    std::string_view name, listKey;  // listKey: the setting that keeps its servers
};
// Indexed by the value of EnumAuthServerType, so the rows must keep the order of the enum. The
// last row has no key, which makes SaveServers store nothing for it.
static constexpr ServerType kServerTypes[] = {{"SERVER_DEV", "KEY_DEV_SERVERLIST"},
                                              {"SERVER_QA", "KEY_QA_SERVERLIST"},
                                              {"SERVER_PARTNER_REVIEW_1", "KEY_PARTNER_REVIEW_1_SERVERLIST"},
                                              {"SERVER_PARTNER_REVIEW_2", "KEY_PARTNER_REVIEW_2_SERVERLIST"},
                                              {"SERVER_REVIEW_1", "KEY_REVIEW_1_SERVERLIST"},
                                              {"SERVER_REVIEW_2", "KEY_REVIEW_2_SERVERLIST"},
                                              {"SERVER_LIVE", "KEY_LIVE_SERVERLIST"},
                                              {"SERVER_LIVEBACKUP", ""}};
// A value past the end of the table gets the last row instead of reading out of bounds: with eight
// rows, 12 becomes index 7. A negative value turns into a huge index and ends there too.
static const ServerType& TypeOf(EnumAuthServerType type) {
    return kServerTypes[std::min(static_cast<std::size_t>(type), std::size(kServerTypes) - 1)];
}
static constexpr std::string_view kDevPort = ":40000";

// Cuts at the last colon, so "host:40000" gives "host". Without a colon rfind returns npos, and
// the whole text is kept.
static std::string IPOf(std::string_view address) {
    return std::string(address.substr(0, address.rfind(':')));
}
// Text after the colon that isn't a number gives 0 as well, so callers can test the result and
// leave the stored port alone.
static int PortOf(std::string_view address) {  // 0 when it has none
    const auto colon = address.rfind(':');
    return colon == address.npos ? 0 : ParseNumber<int>(address.substr(colon + 1)).value_or(0);
}
// The address lists come from the build settings and may be shorter than the enum; a type without
// an entry gives an empty string.
static std::string At(const std::vector<std::string>& addresses, EnumAuthServerType type) {
    const auto index = static_cast<std::size_t>(type);
    return index < addresses.size() ? addresses[index] : "";
}
// The order of the arguments decides which input gets the focus when several are empty. Null means
// that all are filled.
static Input* FirstEmpty(std::initializer_list<Input*> inputs) {
    const auto found = std::ranges::find_if(inputs, [](const Input* input) { return input->value->empty(); });
    return found == inputs.end() ? nullptr : *found;
}
// Finds a saved server by its address. One that was saved without a port matches any port.
static auto IsAt(const std::string& address) {
    // Upper and lower case are equal here. The match works one way only: a typed "host:40000"
    // finds a saved "host", but a typed "host" doesn't find a saved "host:40000". The lambda owns
    // its copy of the text, so it doesn't depend on the argument's lifetime.
    return [wanted = ToLower(address)](const GUI_TitleDevLoginPopup::ItemData& server) {
        const std::string saved = ToLower(server.serverIP);
        return saved == wanted || saved == IPOf(wanted);
    };
}

bool GUI_TitleDevLoginPopup::Open(StartConnectionDelegate fnCallback) {
    if (GameFlow::IsInGame() || (LocalData::AutoLogin && !LocalData::AccountID.Value().empty())) return false;
    const EnumAuthServerType target = S3URL::GetAuthServerType();
    // Dev needs the full form with an address, and so does QA while DebugLogin is set. Each other
    // target gets the simple login, which asks only for the account.
    const bool isDebug = target == QA && LocalData::DebugLogin;
    return static_cast<bool>(game::Open<GUI_TitleDevLoginPopup>({.simpleLogin = target != Dev && !isDebug,
                                                                 .qaDebug = LocalData::DebugLogin,
                                                                 .callback = std::move(fnCallback)}));
}

void GUI_TitleDevLoginPopup::OnBuilt() {
    using Me = GUI_TitleDevLoginPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    NDataReader reader;
    if (reader.LoadFromResources("BuildSettingData")) BSServerInfo.Load(reader);
    // Starts with the kind of the last connection, which OnConnect stored.
    m_authServerType = LocalData::LastAuthServerType;
    BindSheetEvent(m_sheetServerList, eSheetEvent::ItemClicked, &Me::OnChoose);
    BindSheetEvent(m_sheetServerList, eSheetEvent::ItemNotify, &Me::OnDelete);
    m_sheetServerList->m_selectStyle = UISheet::eStyle::SingleSelect;
    for (const auto& input : {&m_iptServerName, &m_iptServerIP, &m_iptID, &m_iptPassword}) {
        BindControlEvent(*input, &Me::CheckButtons);
        BindControlEvent(**input, (*input)->onSubmit, &Me::OnSubmit);
    }
    m_rdoServer->m_changeCheckStateWhenPress = true;
    for (int i = 0; i < m_rdoServer->ItemCount(); ++i) {
        UIXRadioButtonItem& item = *m_rdoServer->Item(i);
        // The identifier is the enum's value, and OnChangeServer casts it back. Buttons beyond
        // Count stand for no type and are disabled.
        item.SetIdentifier(i);
        item.SetEnable(i < static_cast<int>(Count));
        for (Label* const label : item.object().getAll<Label>(true))
            label->text = std::string(EnumName(static_cast<EnumAuthServerType>(i)));
    }
    BindControlEvent(m_rdoServer, &Me::OnChangeServer);
    BindControlEvent(m_btnSave, &Me::OnSave);
    BindControlEvent(m_btnConnect, &Me::OnConnect);
    m_iptPassword->hidden = true;
}
void GUI_TitleDevLoginPopup::OnOpened(const Param&) {
    m_rdoServer->SetCheck(static_cast<int>(m_authServerType), true);
    ShowLastLogin();
}
void GUI_TitleDevLoginPopup::OnClosed(bool) {
    // Drops the callback too, along with whatever it captured. OnConnect therefore has to take it
    // out before it closes the popup.
    m_param = {};
    StopTyping();
}

void GUI_TitleDevLoginPopup::SetAuthServer(EnumAuthServerType type) {
    if (type <= Live) m_authServerType = type;
}
// The inputs are filled before the redraw, because ShowAll selects its row by the address in them
// and puts the first server into them only if they are empty.
void GUI_TitleDevLoginPopup::OnChangeServer() {
    if (const auto* const item = m_rdoServer->GetCheckedItem())
        SetAuthServer(static_cast<EnumAuthServerType>(item->Identifier()));
    ShowLastLogin();
    Refresh();
}

// The setting holds "name|address" entries joined by semicolons: "A|host:1;B|host2" gives two
// servers. An entry without a bar is skipped, and parts after the second are ignored.
std::vector<GUI_TitleDevLoginPopup::ItemData> GUI_TitleDevLoginPopup::Servers() const {
    std::vector<ItemData> servers;
    const std::string list = PlayerPrefsX::GetString(TypeOf(m_authServerType).listKey);
    for (const std::string_view entry : Split(list, ';')) {
        const auto parts = Split(entry, '|');
        if (parts.size() >= 2) servers.push_back({std::string(parts[0]), std::string(parts[1]), m_authServerType});
    }
    return servers;
}
// Replaces the whole list of the current kind, so callers first read it with Servers, change that
// copy and pass all of it back.
void GUI_TitleDevLoginPopup::SaveServers(const std::vector<ItemData>& servers) const {
    std::string list;
    for (const ItemData& server : servers)
        list += (list.empty() ? "" : ";") + server.serverName + "|" + server.serverIP;
    const std::string_view key = TypeOf(m_authServerType).listKey;
    if (!key.empty()) PlayerPrefsX::SetData(key, list);
}

void GUI_TitleDevLoginPopup::ShowAll() {
    std::vector<ItemData> servers;
    // In this mode the rows come from the build settings, one for each kind, and the saved lists
    // aren't read.
    if (m_param.qaDebug) {
        for (int i = 0; i < static_cast<int>(Count); ++i) {
            const auto type = static_cast<EnumAuthServerType>(i);
            servers.push_back({std::string(TypeOf(type).name), At(BSServerInfo.GameServerIP, type), type});
        }
    } else {
        servers = Servers();
        // Comes before the fallback below, which reads CurrentServer and should describe the
        // chosen kind. The size check skips kinds for which the build settings have no login
        // server.
        if (S3URL::CurrentServer && static_cast<std::size_t>(m_authServerType) < BSServerInfo.AuthServerIP.size())
            S3URL::SetServerTarget(BSServerInfo, static_cast<std::size_t>(m_authServerType));
        // Without saved servers the current one fills the list, though it isn't stored. For Dev
        // the port is appended, so "host" is shown as "host:40000".
        if (servers.empty() && S3URL::CurrentServer) {
            servers.push_back({std::string(TypeOf(m_authServerType).name),
                               S3URL::CurrentServer->gameserver + std::string(m_authServerType == Dev ? kDevPort : ""),
                               m_authServerType});
        }
    }
    const auto last = std::ranges::find_if(servers, IsAt(*m_iptServerIP->value));
    // An address that isn't in the list selects the first row.
    const int chosen = last == servers.end() ? 0 : static_cast<int>(last - servers.begin());
    if (!servers.empty() && m_iptServerIP->value->empty() && m_iptServerName->value->empty()) {  // no login is known
        m_iptServerIP->value = servers[0].serverIP;
        m_iptServerName->value = servers[0].serverName;
    }
    // The list is moved into the sheet, so whatever needs it has to be done above.
    m_sheetServerList->SetItems<Block>(std::move(servers));
    m_sheetServerList->SelectItemAt(chosen);
    m_sheetServerList->SetViewPositionToItemAt(chosen);
    m_lblAuthServerInfo->text = At(BSServerInfo.AuthServerIP, m_authServerType) + "/auth";
    CheckButtons();
}

// Not part of ShowAll, because a refresh would overwrite what the tester is typing.
void GUI_TitleDevLoginPopup::ShowLastLogin() {
    std::string address = LocalData::GetLastGameServerIP(m_authServerType);
    // OnConnect stores address and port apart, and they are joined again here: "host" and 40000
    // become "host:40000". An empty address stays empty, because ShowAll takes that as a sign that
    // no login is known.
    if (!address.empty() && address.find(':') == address.npos)
        address += ":" + std::to_string(LocalData::GetGameServerPort(m_authServerType));
    m_iptServerIP->value = address;
    m_iptServerName->value = LocalData::GetGameServerName(m_authServerType);
    m_iptID->value = LocalData::GetAccountID(m_authServerType);
    m_iptPassword->value = LocalData::GetAccountPW(m_authServerType);
    CheckButtons();
}

void GUI_TitleDevLoginPopup::CheckButtons() {
    const auto isFilled = [](const Bound<Input>& input) { return !input->value->empty(); };
    m_btnSave->setIsEnabled(isFilled(m_iptServerIP) && isFilled(m_iptServerName));
    // Highlights the button while the typed address isn't in the list yet. It searches the rows of
    // the sheet, which is why ShowAll calls this method after it has set them.
    m_btnSave->SetHighlight(isFilled(m_iptServerIP) &&
                            m_sheetServerList->FindItemIndexByData<ItemData>(IsAt(*m_iptServerIP->value)) < 0);
    // A simple login can do without the address, but never without ID and password.
    m_btnConnect->setIsEnabled((m_param.simpleLogin || isFilled(m_iptServerIP)) && isFilled(m_iptID) &&
                               isFilled(m_iptPassword));
}

void GUI_TitleDevLoginPopup::StopTyping() {
    for (const auto& input : {&m_iptServerName, &m_iptServerIP, &m_iptID, &m_iptPassword}) (*input)->setSelected(false);
}
void GUI_TitleDevLoginPopup::OnSubmit() {
    StopTyping();
    CheckButtons();
}

void GUI_TitleDevLoginPopup::OnChoose(ItemData& server) {
    StopTyping();
    m_iptServerIP->value = server.serverIP;
    m_iptServerName->value = server.serverName;
    // The rows of this mode belong to different kinds, so the kind must change before the address
    // is stored under it below.
    if (m_param.qaDebug) SetAuthServer(server.serverType);
    // A server without a port is only copied to the inputs; its address is stored once the tester
    // connects.
    if (const int port = PortOf(server.serverIP)) {
        LocalData::SetGameServerIP(m_authServerType, IPOf(server.serverIP));
        LocalData::SetGameServerPort(m_authServerType, port);
    }
    CheckButtons();
}
// Removes each saved entry with exactly this address, so duplicates go together. It works on the
// stored list: a row that ShowAll made up for an empty list isn't in there and comes back with the
// redraw.
void GUI_TitleDevLoginPopup::OnDelete(ItemData& server) {
    auto servers = Servers();
    std::erase_if(servers, [&](const ItemData& each) { return each.serverIP == server.serverIP; });
    SaveServers(servers);
    Refresh();
}
void GUI_TitleDevLoginPopup::OnSave() {
    if (Input* const empty = FirstEmpty({m_iptServerIP, m_iptServerName})) return empty->setSelected(true);
    auto servers = Servers();
    const std::string name = m_iptServerName->value, address = m_iptServerIP->value;
    // Saving a known address renames its entry instead of adding a second one. The typed address
    // replaces the saved one, so an entry "host" gains the port when "host:40000" is saved.
    const auto known = std::ranges::find_if(servers, IsAt(address));
    if (known == servers.end()) {
        servers.push_back({name, address, m_authServerType});
    } else {
        known->serverName = name;
        known->serverIP = address;
    }
    SaveServers(servers);
    Refresh();
}

void GUI_TitleDevLoginPopup::OnConnect() {
    StopTyping();
    const std::string address = m_iptServerIP->value, id = m_iptID->value, password = m_iptPassword->value;
    Input* const empty = m_param.simpleLogin ? FirstEmpty({m_iptID, m_iptPassword})
                                             : FirstEmpty({m_iptServerIP, m_iptID, m_iptPassword});
    // The second test catches an address such as ":40000", which isn't empty but names no host. No
    // input is empty then, so the message box has nothing to select afterwards.
    if (empty || (!m_param.simpleLogin && IPOf(address).empty())) {
        MessageBox::Show("입력 오류", "IP:Port/ ID/ Password 가 제대로 입력되었는지 확인해주세요.",
                         [empty = Ref(empty)](const MessageBox::Feedback&) {
                             if (empty) empty->setSelected(true);
                         },
                         {"OK"});
        return;
    }
    const EnumAuthServerType type = m_authServerType;
    LocalData::ResetCachedAuthKey();
    LocalData::LastAuthServerType = type;
    LocalData::SetAuthUrl(type, At(BSServerInfo.AuthServerIP, type));
    LocalData::SetGameServerName(type, *m_iptServerName->value);
    // Parts that are missing keep their stored values: "host" alone replaces the address but
    // leaves the port of the last login, and an empty address changes neither.
    if (!address.empty()) LocalData::SetGameServerIP(type, IPOf(address));
    if (const int port = PortOf(address)) LocalData::SetGameServerPort(type, port);
    LocalData::SetAccountID(type, id);
    LocalData::SetAccountPW(type, password);
    // Taken out first because OnClosed clears m_param. The callback below likewise gets the local
    // copies of ID and password and needs nothing from the closed popup.
    const StartConnectionDelegate callback = std::exchange(m_param.callback, {});
    Close();
    if (!callback) return;
    CorvaneTrackerManager::TrackerEventFunnelAuthStart();
    callback(id, password);
}

void GUI_TitleDevLoginPopup::Block::OnUpdatedBlock(const ItemData& item) {
    lbl_name->text = item.serverName;
    lbl_ip->text = item.serverIP;
}

static const Named<GUI_TitleDevLoginPopup> s_named;

}  // namespace game
