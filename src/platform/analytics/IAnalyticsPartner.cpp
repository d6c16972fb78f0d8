/*
 * Unpacks the server's event records into calls of the partner's own HandleEvent().
 */
#include "platform/analytics/IAnalyticsPartner.h"

#include "engine/core/Log.h"
#include "engine/core/TypeName.h"
#include "engine/data/Json.h"

std::string IAnalyticsPartner::TAG() const {
    // Since the class is polymorphic, typeid gives the derived partner's type, and each partner
    // logs under its own name.
    return "[" + TypeName(typeid(*this)) + "] ";
}

void IAnalyticsPartner::HandleServerEvent(const Json& token) {
    const auto refuse = [this](const Json& what) {
        LogWarning(TAG() + "Error HandleServerEvent " + what.Print());
    };
    if (!token.IsList()) return refuse(token);
    for (const Json& record : token.Elements()) {
        // Records before the unreadable one have already been sent by then.
        if (!record["ev_name"].IsText()) return refuse(record);
        EventValues data;
        for (const auto& [key, value] : record["ev_data"].Members())
            data.emplace_back(key, value.IsMap() || value.IsList() ? value.Print() : value.Text());
        LogMessage(TAG() + "HandleServerEvent " + record["ev_name"].Text());
        HandleEvent(record["ev_name"].Text(), data);
    }
}
