/*
 * Builds up the parameters of one event in a single ordered map. The adders return the same
 * object, so calls can be chained, and where two of them write the same key the order of calls
 * decides what remains.
 */
#include "net/ServerLogsParams.h"

#include "core/PopupData.h"

ServerLogsParams& ServerLogsParams::AddCustomParams(const Map& params) {
    for (const auto& [key, value] : params) Params[key] = value;
    return *this;
}

ServerLogsParams& ServerLogsParams::AddEvent(const PopupData* event) {
    if (event) Params["event"] = event->Type();
    return *this;
}

ServerLogsParams& ServerLogsParams::AddBankItems(const std::vector<int>& positionIds) {
    if (!positionIds.empty()) Params["pos"] = Json::List(positionIds.begin(), positionIds.end());
    return *this;
}

ServerLogsParams& ServerLogsParams::AddOffer(const PopupData* offer) {
    const std::vector<int> ids = offer ? offer->BankPositionIds() : std::vector<int>();
    // Leaving before `Params["pos"]` is touched keeps an offer without positions from creating an
    // empty "pos".
    if (ids.empty()) return *this;
    Json& positions = Params["pos"];
    // New ids go behind those already there: [3] and an offer with 5 and 7 give [3, 5, 7]. A value
    // of another kind stays as it is.
    if (!positions.IsNull() && !positions.IsList()) return *this;
    for (const int id : ids) positions.Add(id);
    return *this;
}

std::string ServerLogsParams::ToString() const {
    if (Params.Empty()) return "Empty";
    std::string text;
    for (const auto& [key, value] : Params)
        text += (text.empty() ? "" : ", ") + key + " : " + (value.IsText() ? value.Text() : value.Print());
    return text;
}
