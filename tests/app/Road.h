// Runs the whole client, from the start of the program to the home base, with servers of its own.
//     EXPECT_EQ(Go({"Play as a guest"}), "home") << seen;
//     ASSERT_TRUE(Touch("LAB") && Touch("Learn")) << seen;
#pragma once
#include <gtest/gtest.h>

#include <filesystem>

#include "app/GameMain.h"
#include "app/Stage.h"
#include "app/StageManager.h"
#include "core/events/GameEventHandler.h"
#include "data/assets/ResourcesEx.h"
#include "data/loading/Loader.h"
#include "data/loading/QdtManager.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Application.h"
#include "engine/HttpServer.h"
#include "engine/Test.h"
#include "engine/Threads.h"
#include "events/ClientEvents.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "peer/GameServer.h"
#include "peer/shop/ShopSite.h"
#include "peer/shop/StoreSite.h"
#include "peer/web/LoginSite.h"
#include "peer/web/PatchSite.h"
#include "peer/web/ServerRecord.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/TargetServerController.h"
#include "platform/servers/S3URL.h"
#include "terminal/Terminal.h"
#include "terminal/phone/PhonePlugins.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"

namespace game {

struct Road : testing::Test {
    // Where the servers keep their data. If it is set, they know about each other as those of ./run do, and the shop
    // sells all its products.
    const std::string folder;
    peer::GameServer game;
    peer::LoginSite login{game.Accounts(), "", game.Port()};
    peer::ServerRecord record{"105"};
    peer::PatchSite patch{
        ReadPatchSources(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../assets"), 105};
    peer::Payments payments{folder.empty() ? "" : folder + "/payments"};
    peer::ShopSite shop{payments, folder.empty() ? peer::ShopSite::Range::Plain : peer::ShopSite::Range::Whole, folder};
    peer::StoreSite store{payments};
    peer::WebServer web{
        {{"/auth", [this](auto& asked, auto& faults) { return login.AnswerAuth(asked, faults); }},
         {"/patch/", [this](auto& asked, auto& faults) { return patch.Answer(asked.target.substr(7), faults); }},
         {"/platform/", [this](auto& asked, auto& faults) { return login.AnswerPlatform(asked, faults); }},
         {"/platform/store/", [this](auto& asked, auto& faults) { return store.Answer(asked, faults); }},
         {"/shop/", [this](auto& asked, auto& faults) { return shop.Answer(asked, faults); }},
         {"/version/", [this](auto& asked, auto& faults) { return record.Answer(asked, faults); }}},
        0,
        Kinds()};
    NBuildSettings& build = NBuildSettings::Instance();
    const bool oldUsePatch = build.usePatch, oldUseBinary = build.useBinaryQDT;
    std::string seen;  // printed by the terminal since the last Touch
    std::optional<Terminal> terminal;

    explicit Road(const peer::GameServer::Settings& settings = {.refuses = true})
        : folder(settings.folder), game(settings) {
        Forget();
        LocalData::LowFrameAlarmed = true;  // otherwise the long frames here bring up the offer of plainer graphics
        ResourcesEx::Initialized = false;
        S3URL::S3URL_WEST = web.Url("/");
        phone::InstallPlugins(web.Url("/platform/"));
        terminal.emplace([this](const std::string& line) { seen += line + "\n"; });
        terminal->Press("details");
        GameMain::CreateInstance();
    }
    ~Road() override {
        Forget();
        build.usePatch = oldUsePatch;
        Loader::BinaryLoad = build.useBinaryQDT = oldUseBinary;
    }
    static void Forget() {  // as after a new start of the program
        MessageBox::RemoveAll();
        ToastMessage::RemoveAll();
        NetErrorHelper::ResetLastError();
        NetGame::Instance().Reset(true);
        GameEventHandler::Instance().Updater().skipUpdate = false;  // it is true while the player's data loads
        engine::reset();
        S3URL::S3URL_WEST.clear();
        S3URL::CurrentServer = nullptr;
        TargetServerController::Reset();
        CorvaneLoginManager::DestroyInstance();
        GameMain::CleanUpServerData();
        QdtManager::Instance().Reset();
        RuntimeData::ResetLoginVariables();
        ResourcesEx::UseAssetBundle = false;
        LocalData::Reset();
    }
    // Presses the buttons `touches`, one each time the client asks. Returns "home" once the player is at home,
    // otherwise what the client still waits for.
    std::string Go(std::vector<std::string> touches = {}) {
        std::string end;
        const auto arrived = [&] {
            terminal->Update();
            if (terminal->IsAtHome()) return end = "home", true;
            if (!terminal->IsAsking()) return end = "nothing", terminal->SecondsWithoutChange() > 75;
            if (touches.empty()) return end = "a touch", true;
            terminal->Press(touches.front());
            touches.erase(touches.begin());
            return false;
        };
        waitUntil(arrived, 0.05);
        return end;
    }

    bool logsInAnew = false;
    void Reboot() {
        if (logsInAnew) LocalData::ResetCachedAuthKey();
        StageManager::RebootSystem();
        terminal->Update();
        EXPECT_TRUE(waitUntil([] { return StageManager::IsCurrentStage(StageType::StageStart); }));
    }
    // Touches the button as soon as it is offered.
    bool Touch(const std::string& button) {
        const auto isTouched = [&] {
            terminal->Update();
            if (!terminal->Offers(button)) return false;
            const std::string before = std::exchange(seen, {});
            terminal->Press(button);
            const bool isCovered = seen.find("something lies above it") != seen.npos;  // by the waiting screen
            if (isCovered) seen = before;
            return !isCovered;
        };
        return waitUntil(isTouched, 0.05);
    }
    void TouchFirst() {  // the first thing that the terminal offers
        const std::size_t begin = seen.find('[', seen.rfind("\n\n")) + 1;
        terminal->Press(seen.substr(begin, seen.find(']', begin) - begin));
    }
    bool Shows(const std::string& text) {
        return waitUntil([&] { return terminal->Update(), seen.find(text) != seen.npos; }, 0.05);
    }
    void SendSquadsToAMonster() {
        for (const char* const touch : {"To the field", "Monster 1", "btnGoAttack_01"}) {
            ASSERT_TRUE(Touch(touch)) << touch << seen;
        }
        ASSERT_TRUE(Shows("Empty the squads")) << "the deck is as good as it can be" << seen;
        ASSERT_TRUE(Touch("Attack")) << seen;
        EXPECT_TRUE(Shows("march    GoToTarget")) << seen;
    }
    void ExpectInOrder(std::initializer_list<const char*> texts) {
        std::size_t at = 0;
        for (const char* const text : texts) {
            const auto next = seen.find(text, at);
            EXPECT_NE(next, seen.npos) << text << " after " << seen.substr(at);
            if (next != seen.npos) at = next + 1;
        }
    }
    void Wait(double seconds) {
        for (; seconds > 0; seconds -= 0.05) stepAlone(0.05), terminal->Update();
    }

private:
    static std::vector<peer::Faults::Kind> Kinds() {
        auto kinds = peer::LoginSite::kFaults;
        for (const auto& more :
             {peer::ServerRecord::kFaults, peer::PatchSite::kFaults, peer::ShopSite::kFaults, peer::StoreSite::kFaults})
            kinds.insert(kinds.end(), more.begin(), more.end());
        return kinds;
    }
};

}  // namespace game
