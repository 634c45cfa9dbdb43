// The web application server: what the shop offers, and what the player may buy. It also keeps the portraits that
// players send in, as long as it runs.
#pragma once
#include <map>
#include <mutex>
#include <string>

#include "Payments.h"
#include "WebServer.h"

namespace peer {

class ShopSite {
public:
    static const std::vector<Faults::Kind> kFaults;

    explicit ShopSite(const Payments& payments) : m_payments(payments) {}
    WebServer::Answer Answer(const WebServer::Request& request, Faults& faults) const;

private:
    const Payments& m_payments;  // tell how many coins he has
    mutable std::mutex m_mutex;
    mutable std::map<std::string, std::string> m_portraits;  // by file
};

}  // namespace peer
