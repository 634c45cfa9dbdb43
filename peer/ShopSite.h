// The web application server: what the shop offers, and what the player may buy.
#pragma once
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
};

}  // namespace peer
