/*
 * Checks how Billing turns the plugin's answers into items, prices and restored purchases. The
 * fixture puts plugin functions in place that merely keep their arguments. A test makes its
 * request first; Answer() then sends JSON back under the id found in those arguments and steps the
 * engine, after which the callback's findings are checked. So a request has to come before each
 * Answer().
 */
#include <gtest/gtest.h>

#include "engine/Plugin.h"
#include "engine/Test.h"
#include "platform/sdk/Billing.h"

namespace game::Corvane {
namespace {

struct BillingAnswers : testing::Test {
    engine::PluginArguments asked;

    BillingAnswers() {
        const auto take = [this](const engine::PluginArguments& arguments) {
            // A later request overwrites the earlier one, so Answer() reaches the latest request
            // and no other.
            asked = arguments;
            return engine::PluginValue();
        };
        engine::setPlugin("BillingPlugin",
                          {{"QueryInventoryItemInfo", take}, {"BuyItem", take}, {"RestoreItems", take}});
    }
    ~BillingAnswers() override { engine::reset(); }

    // The data is pasted in as raw JSON and must be a valid value by itself, such as {}. The id is
    // read from the first argument of the kept request.
    void Answer(int status, const std::string& data) {
        const std::string id = std::get<std::string>(asked.at(0));
        engine::answerObject("CorvanePluginObject", "onComplete",
                             R"({"callback_id": ")" + id + R"(", "status": )" + std::to_string(status) +
                                 R"(, "result": {"data": )" + data + "}}");
        engine::step();
    }
};

TEST_F(BillingAnswers, TellPricesInTheirOrder) {
    std::vector<Billing::CorvaneInAppItem> items;
    Billing::QueryInventory(true, {"gems", "pass"}, [&](const Result&, const auto& all) { items = all; });
    EXPECT_EQ(asked, (engine::PluginArguments{"1", true, "gems,pass"}));
    // The items are written out of order, and item2 lies beyond the count of 2. The list must
    // follow the numbers in the keys and end at the count.
    Answer(1, R"({"count": 2, "item1": {"product_id": "pass", "price": "$5", "original_price": "$9"},
                  "item0": {"product_id": "gems", "price": "$1", "original_price": ""}, "item2": {}})");
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0].ProductId, "gems");
    // The original price of the gems came empty, so their price of $1 stands in for it. The pass
    // has its own, $9.
    EXPECT_EQ(items[0].OriginalPrice, "$1");
    EXPECT_EQ(items[1].OriginalPrice, "$9");
}

TEST_F(BillingAnswers, TellAllThatWaitsEvenBesideWhatNobodyKnows) {
    // A failed answer yields neither keys nor purchases, though its data holds both. In the last
    // case NEW and the entry without a purchase_type are skipped, while a type given by name (x)
    // or as a number in quotes (y) is kept.
    const struct {
        const char* name;
        int status;
        const char* data;
        std::vector<std::string> keys, products;
    } cases[] = {
        {"nothing", 1, "{}", {}, {}},
        {"keys", 1, R"({"restore_keys": "a,b"})", {"a", "b"}, {}},
        {"failed", 0, R"({"restore_keys": "a", "external_purchase": [{"purchase_type": "1"}]})", {}, {}},
        {"an unknown kind, a missing one, a name, a number",
         1,
         R"({"external_purchase": [{"purchase_type": "NEW", "product_id": "no"}, {"product_id": "no"},
             {"purchase_type": "GOOGLE_POINT", "product_id": "x"}, {"purchase_type": "0", "product_id": "y"}]})",
         {},
         {"x", "y"}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        // The expectations sit inside the callback, so one that never ran would pass unnoticed
        // without this flag.
        bool hasCome = false;
        Billing::RestoreItems([&](const Result& result, const auto& keys, const auto& purchases) {
            hasCome = true;
            EXPECT_EQ(result.Success, c.status == 1);
            EXPECT_EQ(keys, c.keys);
            std::vector<std::string> products;
            for (const auto& purchase : purchases) products.push_back(purchase.ProductID);
            EXPECT_EQ(products, c.products);
        });
        Answer(c.status, c.data);
        EXPECT_TRUE(hasCome);
    }
}

}  // namespace
}  // namespace game::Corvane
