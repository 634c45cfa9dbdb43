// The platform's store. A plugin on the phone asks it for prices, purchases, and products paid but never given.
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
