/*
 * Reports a shown window, unless the map already holds this id as shown for its type.
 */
#include "profile/UserWindows.h"

#include "net/operations/OfferOperations.h"
#include "profile/SendAndApply.h"

void UserWindows::OnWindowShow(const std::string& type, int id) const {
    if (!WasWindowOppened(type, id)) SendAndApply(OfferWindowShowedOperation(type, id));
}
