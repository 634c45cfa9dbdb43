// Opens the shop for a player, with the phone's store and the servers that offer, check and hand over products.
//     Buy("gold.500");
//     Pay();
//     EXPECT_TRUE(Until([this] { return payments.Gold(7) == 500; }));
#pragma once
#include "engine/Application.h"
#include "engine/Device.h"
#include "engine/Plugin.h"
#include "peer/shop/ShopSite.h"
#include "peer/shop/StoreSite.h"
#include "platform/login/TargetServerController.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopBlock.h"
#include "terminal/phone/PhonePlugins.h"
#include "ui/GameFixture.h"

namespace game {

// The web server stands after the stores, the counters and the answers because its handlers reach
// them through this. Members are destroyed in reverse order, so the server goes first and no
// handler is left with a dead member.
struct ShopFixture : GameFixture {
    peer::Payments& payments = server.Payments();
    peer::StoreSite store{payments};
    peer::ShopSite shop;
    // Atomic, so that a test can read them while a handler is adding to them.
    std::atomic<int> bonusesAsked = 0, claims = 0;
    std::map<std::string, std::string> answers;  // replace the shop's answers, by call; set them before the call comes
    peer::WebServer web{{{"/platform/store/",
                          [this](auto& asked, auto& faults) {
                              // A bool is added: 1 when the path ends with this call, otherwise 0.
                              claims += asked.target.ends_with("BuyItemWithExternalPurchase");
                              return store.Answer(asked, faults);
                          }},
                         {"/shop/",
                          [this](auto& asked, auto& faults) {
                              // Counted before the answers are looked up, so a call that gets a
                              // replaced answer counts, too.
                              bonusesAsked += asked.target.ends_with("giveMonthlyInfo");
                              // Cuts off the six characters of "/shop/", so
                              // "/shop/EventBannerInfo" is looked up as "EventBannerInfo".
                              const auto answer = answers.find(asked.target.substr(6));
                              if (answer != answers.end()) return peer::WebServer::Answer{200, answer->second};
                              return shop.Answer(asked, faults);
                          }}},
                        0,
                        Kinds()};

    explicit ShopFixture(peer::ShopSite::Range goods = peer::ShopSite::Range::Plain) : shop(payments, goods) {
        phone::InstallPlugins(web.Url("/platform/"));
        engine::setPlugin("AuthPlugin", {{"IsLoggedIn", [](auto&) -> engine::PluginValue { return true; }}});
        S3URL::WasServerURL = web.Url("/shop");
        TargetServerController::IsDone = true;
        // Sends the first requests, so the plug-ins and the server's address have to be in place
        // by now.
        OpenShop();
    }
    // Undoes what was set in static places, since that would outlive the fixture and lead the next
    // test to a server that is gone.
    ~ShopFixture() override {
        PaymentManager::Reset();
        TargetServerController::Reset();
        S3URL::WasServerURL.clear();
        engine::pauseApplication(false);
    }
    // Static, because it is called while the members are still being built. Joins the faults of
    // both sites, as one web server plays both.
    static std::vector<peer::Faults::Kind> Kinds() {
        auto kinds = peer::StoreSite::kFaults;
        kinds.insert(kinds.end(), peer::ShopSite::kFaults.begin(), peer::ShopSite::kFaults.end());
        return kinds;
    }

    // A failed ASSERT leaves just this method, and its caller goes on.
    void OpenShop() {
        LocalData::AccountID = "1001";
        PaymentManager::RequestBillingType();
        PaymentManager::RequestProductInfo();
        ASSERT_TRUE(Until([] { return PaymentManager::ReadyStore(); }));
    }
    // As if the client had been killed and started again. Ends in an open shop.
    void KillAndStart(std::int64_t userID) {
        PaymentManager::Reset();
        // An alert left from before would be counted by the next Pay.
        device().alerts.clear();
        engine::pauseApplication(false);
        session.Reset(true);
        LogIn(userID);
        OpenShop();
    }
    void LogIn(std::int64_t userID) {
        session.Regist();
        LocalData::UserID = userID;
        // The login needs the key that the server has issued for this very user, so both are set
        // before Connect.
        LocalData::AuthEncryptKey = server.Accounts().Issue({.accountNo = 1, .userID = userID});
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
        ASSERT_TRUE(Until([&] { return !session.Requests().BlocksTouches(); }));
    }
    void Pass(double realSeconds) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(realSeconds);
        Until([&] { return std::chrono::steady_clock::now() > end; });
    }

    static void Buy(std::string_view product, PurchaseDetails details = {}) {
        PaymentManager::CheckPurchasePackage(PaymentManager::PackageShop().GetbyProductCode(product), details);
    }
    void Pay(std::size_t windows = 1) {
        // Waits for exactly this number of windows; with one too many the condition does not hold
        // either.
        ASSERT_TRUE(Until([&] { return device().alerts.size() == windows; }));
        for (; windows > 0; --windows) ASSERT_TRUE(clickAlert("Pay"));
    }
    static void Make(peer::Faults& faults, const char* fault) { EXPECT_TRUE(faults.Add(fault)); }
    std::int64_t gold = 0;  // that the player has bought so far
    bool IsPaid() const { return !payments.NotGiven().empty(); }
    // Looks at user 7, so after a login as somebody else a test has to ask payments itself.
    bool IsGiven() const { return payments.Gold(7) > 0; }
};

}  // namespace game
