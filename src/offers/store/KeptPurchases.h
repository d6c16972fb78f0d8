#pragma once

#include "engine/core/Promise.h"

#include <string>

class MetaPayment;

/// The last purchases that were credited on this device, with what they were for. The store forgets them
/// then. But the player may go on with the saved game of another device that has none of them: there they are
/// given anew.
class KeptPurchases {
public:
    static constexpr const char* PREFERENCE = "credited_here";

    static void Add(const std::string& transaction, int position, const MetaPayment* context);
    /// When the server has said which saved game goes on.
    static Promise<> GiveWhatIsMissing();
};
