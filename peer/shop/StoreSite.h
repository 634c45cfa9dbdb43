// The platform's store, as its side on the phone asks it: prices, purchases, and what was paid and never given.
#pragma once
#include "peer/shop/Payments.h"
#include "peer/web/WebServer.h"

namespace peer {

class StoreSite {
public:
    static const std::vector<Faults::Kind> kFaults;

    explicit StoreSite(Payments& payments) : m_payments(payments) {}
    WebServer::Answer Answer(const WebServer::Request& request, Faults& faults);

private:
    Payments& m_payments;
};

}  // namespace peer
