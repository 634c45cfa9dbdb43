// The web application server: what the shop offers, and what the player may buy. It also keeps the portraits that
// players upload.
#pragma once
#include <map>
#include <mutex>
#include <optional>
#include <string>

#include "peer/shop/Payments.h"
#include "peer/web/WebServer.h"
#include "platform/shop/records/CouponInfo.h"

namespace game {
struct BackgroundLoadingResponse;
}
namespace peer {

struct Product;

class ShopSite {
public:
    static const std::vector<Faults::Kind> kFaults;

    enum class Range { Plain, Whole };  // Whole: also special goods, offers and a tab in each form
    // Without a folder, portraits are lost when this object ends.
    explicit ShopSite(Payments& payments, Range range = Range::Plain, std::string folder = {})
        : m_payments(payments), m_hasSpecials(range == Range::Whole), m_folder(std::move(folder)) {}
    WebServer::Answer Answer(const WebServer::Request& request, Faults& faults) const;

private:
    bool KeepPortrait(const std::string& name, const std::string& picture) const;
    std::optional<std::string> Portrait(const std::string& name) const;
    game::WasList<game::CouponInfo> Coupons(std::int64_t player) const;
    std::string Catalogue(int language, std::int64_t player) const;
    std::int64_t BeginOf(const Product& product, std::int64_t player) const;  // purchases before it don't count
    void OfferSpecials(game::BackgroundLoadingResponse& shop, std::int64_t player, const std::string& picture,
                       int language) const;

    Payments& m_payments;  // also has the players' coins and the codes that they have used
    const bool m_hasSpecials;
    const std::string m_folder;
    mutable std::mutex m_mutex;
    mutable std::map<std::string, std::string> m_portraits;  // by file, when there is no folder
};

}  // namespace peer
