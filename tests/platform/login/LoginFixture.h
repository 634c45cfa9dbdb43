// A phone on which nobody has logged in yet, with servers of our own to log in to.
#pragma once
#include <filesystem>

#include "core/jobs/SingleJobManager.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Application.h"
#include "engine/HttpServer.h"
#include "engine/Preferences.h"
#include "peer/GameServer.h"
#include "peer/web/LoginSite.h"
#include "peer/web/ServerRecord.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/TargetServerController.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"
#include "terminal/phone/PhonePlugins.h"
#include "ui/MessageFixture.h"

namespace game {

// The order of the members matters. The site needs the game server's accounts and port, and the
// web server's handlers use site and record. Members are destroyed in reverse order, so the web
// server goes before what its handlers refer to.
struct LoginFixture : MessageFixture {
    peer::GameServer game;
    peer::Accounts& keys = game.Accounts();
    peer::LoginSite site{keys, "", game.Port()};
    peer::ServerRecord record{"105"};
    peer::WebServer server{
        {{"/auth", [this](auto& asked, auto& faults) { return site.AnswerAuth(asked, faults); }},
         {"/leavegamecount", [this](auto& asked, auto& faults) { return site.AnswerAccount(asked, faults); }},
         {"/linkaccount", [this](auto& asked, auto& faults) { return site.AnswerAccount(asked, faults); }},
         {"/returngame", [this](auto& asked, auto& faults) { return site.AnswerAccount(asked, faults); }},
         {"/platform/", [this](auto& asked, auto& faults) { return site.AnswerPlatform(asked, faults); }},
         {"/version/", [this](auto& asked, auto& faults) { return record.Answer(asked, faults); }}},
        0,
        Kinds()};
    std::string& version = NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().bundleVersion;
    // Swaps the version in the shared build settings for the one that record is made with, and
    // keeps the old one for the destructor. It must stay below version, which it changes while the
    // members are initialized.
    const std::string oldVersion = std::exchange(version, "105");

    // What an earlier test saved is dropped first, so that the manager made next finds no
    // remembered login. The addresses come last, since they need the running web server.
    LoginFixture() {
        std::filesystem::remove(engine::dataFolder() + "/preferences.platform");
        LocalData::Reset();
        CorvaneLoginManager::DestroyInstance();
        phone::InstallPlugins(server.Url("/platform/"));
        S3URL::S3URL_WEST = server.Url("/");
    }
    ~LoginFixture() override {
        // These are static and would otherwise point later tests to a server that is gone.
        S3URL::S3URL_WEST.clear();
        S3URL::CurrentServer = nullptr;
        version = oldVersion;
        LocalData::Reset();
    }

    // Call this before anything that needs the chosen server. When it fails inside a fixture's
    // constructor, googletest doesn't run the test's body.
    void FindServer() {
        scene->run(TargetServerController::LoadConfigServerInfo());
        ASSERT_TRUE(waitUntil([&] { return TargetServerController::IsDone; }));
    }

private:
    // Joins the faults of both peers, as one web server answers for the two. The first list is
    // copied, so the constant stays unchanged.
    static std::vector<peer::Faults::Kind> Kinds() {
        auto kinds = peer::LoginSite::kFaults;
        kinds.insert(kinds.end(), peer::ServerRecord::kFaults.begin(), peer::ServerRecord::kFaults.end());
        return kinds;
    }
};

}  // namespace game
