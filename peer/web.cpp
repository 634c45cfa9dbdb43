// The program that answers all that clients ask the web:
// peer_web --assets FOLDER [--port N] [--client-version N] [--folder PATH] [--game-port N] [--fault FAULT]...
#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <iostream>

#include "core/Enums.h"
#include "core/text/Json.h"
#include "core/text/Number.h"
#include "peer/Diary.h"
#include "peer/Words.h"
#include "peer/battles/SampleBattle.h"
#include "peer/shop/ShopSite.h"
#include "peer/shop/StoreSite.h"
#include "peer/web/LoginSite.h"
#include "peer/web/PatchSite.h"
#include "peer/web/ServerRecord.h"

using namespace peer;
using game::Json;

// Joins the faults of the sites into one list. Those of WebServer itself are not in it, so Help
// goes through both lists. A new site's faults must be added here to be known to the server and to
// Help.
static std::vector<Faults::Kind> MoreFaults() {
    std::vector<Faults::Kind> kinds = PatchSite::kFaults;
    for (const auto& more : {ServerRecord::kFaults, LoginSite::kFaults, ShopSite::kFaults, StoreSite::kFaults})
        kinds.insert(kinds.end(), more.begin(), more.end());
    return kinds;
}
// Returns the exit code for a wrong call, so that main can end with it directly.
static int Help() {
    std::cerr << "peer_web --assets FOLDER [--port N] [--client-version N] [--folder PATH] [--game-port N]\n"
                 "         [--fault KIND[:ADDRESS[:VALUE]][=COUNT]]...\n";
    for (const auto& kinds : {WebServer::kFaults, MoreFaults()}) {
        for (const auto& kind : kinds) std::cerr << "  " << kind.name << ": " << kind.what << '\n';
    }
    return 2;
}

static std::string WithoutEscapes(std::string_view address) {
    std::string text;
    for (std::size_t i = 0; i < address.size(); ++i) {
        // Two characters must follow the percent sign, or it is copied as it is. "%41" becomes
        // "A", and a letter of several bytes, such as "%C3%A4", is put together byte by byte. A
        // plus sign stays a plus sign.
        const bool isEscape = address[i] == '%' && i + 2 < address.size();
        text += isEscape ? static_cast<char>(std::strtol(std::string(address.substr(i + 1, 2)).c_str(), nullptr, 16))
                         : address[i];
        if (isEscape) i += 2;
    }
    return text;
}
// The other players write in English, and German is the only other language here. Unknown texts are the player's own.
static WebServer::Answer Translate(const WebServer::Request& request, Faults&) {
    const std::string_view target = request.target;
    const auto text = target.substr(std::min(target.size(), target.find("?q=") + 3));
    const bool isGerman = target.find("&target=de") != target.npos;
    const auto language = static_cast<int>(isGerman ? game::eLANGUAGE_CODE::GER : game::eLANGUAGE_CODE::ENG);
    // The text is cut at the next & before its escapes are resolved. In the other order, an & that
    // belongs to the text would end it: "a%26b&target=de" has to give "a&b".
    const std::string written = WithoutEscapes(text.substr(0, text.find('&')));
    const std::string words = InLanguage(language, written);
    // A text that comes back unchanged although German was asked for counts as German already. In
    // all other cases the source is told as English.
    const Json::Object translated = {{"detectedSourceLanguage", isGerman && words == written ? "de" : "en"},
                                     {"translatedText", words}};
    return {200, Json(Json::Object{{"data", Json::Object{{"translations", Json::Array{translated}}}}}).Write()};
}
static WebServer::Answer Replay(const WebServer::Request& request, const Diary& diary) {
    // The last part of the address names the replay.
    const auto file = ReplayFile(std::string_view(request.target).substr(request.target.rfind('/') + 1), diary);
    return {200, std::string(file.begin(), file.end())};
}

// Reads the options, builds the sites, starts the server and then waits for a signal to end. The
// exit code is 0 after such a signal, 2 for wrong options or a fault that can't be added, and 1
// after an exception.
int main(int count, char** words) try {
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    // Has to come before the server is built, as new threads inherit the mask. A thread without it
    // could receive the signal and end the program before sigwait sees it.
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);  // also for the threads that start below

    std::uint16_t port = 0, gamePort = 9001;
    int clientVersion = 105;
    std::string assets, folder;
    std::vector<std::string> faults;
    // Options come in pairs. A last option without a value gets an empty one, which no branch
    // accepts, so it leads to the help text. Numbers are read as 16 bits, the client version too,
    // so 65535 is the highest.
    for (int i = 1; i < count; i += 2) {
        const std::string_view option = words[i], value = i + 1 < count ? words[i + 1] : "";
        const auto number = game::ParseNumber<std::uint16_t>(value);
        if (option == "--port" && number) {
            port = *number;
        } else if (option == "--client-version" && number) {
            clientVersion = *number;
        } else if (option == "--game-port" && number) {
            gamePort = *number;
        } else if (option == "--folder" && !value.empty()) {
            folder = value;
        } else if (option == "--assets" && !value.empty()) {
            assets = value;
        } else if (option == "--fault" && !value.empty()) {
            faults.emplace_back(value);
        } else {
            return Help();
        }
    }
    if (assets.empty()) return Help();

    PatchSite patch(game::ReadPatchSources(assets), clientVersion);
    const ServerRecord record{std::to_string(clientVersion)};
    // Without a folder the path stays empty. Otherwise it would become "/accounts", at the root of
    // the disk.
    Accounts accounts(folder.empty() ? "" : folder + "/accounts");
    LoginSite login(accounts, folder, gamePort);
    const Diary diary(folder);
    // Both the store and the shop work on these payments.
    Payments payments(folder.empty() ? "" : folder + "/payments");
    StoreSite store(payments);
    const ShopSite shop(payments, ShopSite::Range::Whole, folder);
    const auto account = [&](auto& request, auto& faults) { return login.AnswerAccount(request, faults); };
    // The functions hold references to the sites above. The server is declared after them and so
    // is destroyed first. The 7 is the length of "/patch/": "/patch/pack/info/1.txt" is passed on
    // as "pack/info/1.txt".
    const WebServer::Pages pages = {
        {"/leavegamecount", account},
        {"/linkaccount", account},
        {"/returngame", account},
        {"/auth", [&](auto& request, auto& faults) { return login.AnswerAuth(request, faults); }},
        {"/patch/", [&](auto& request, auto& faults) { return patch.Answer(request.target.substr(7), faults); }},
        {"/platform/", [&](auto& request, auto& faults) { return login.AnswerPlatform(request, faults); }},
        {"/platform/store/", [&](auto& request, auto& faults) { return store.Answer(request, faults); }},
        {"/replay/", [&](auto& request, auto&) { return Replay(request, diary); }},
        {"/shop/", [&](auto& request, auto& faults) { return shop.Answer(request, faults); }},
        {"/translation/", &Translate},
        {"/version/", [&](auto& request, auto& faults) { return record.Answer(request, faults); }},
    };
    WebServer server(pages, port, MoreFaults());
    for (const std::string& fault : faults) {
        if (const auto added = server.Faults().Add(fault); !added) return std::cerr << added.Why() << '\n', 2;
    }
    std::cout << "The web server listens on port " << server.Port() << '.' << std::endl;
    int signal = 0;
    // Blocks until one of the two signals arrives. It takes the signal without a handler, so main
    // returns normally and the destructors run.
    sigwait(&ends, &signal);
} catch (const std::exception& failure) {  // most likely the port is taken
    std::cerr << failure.what() << '\n';
    return 1;
}
