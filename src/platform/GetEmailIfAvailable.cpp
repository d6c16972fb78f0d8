/*
 * Writes a placeholder first, and replaces it when the profile of a signed-in account brings a
 * non-empty address.
 */
#include "platform/GetEmailIfAvailable.h"

#include "engine/device/OutsideServices.h"
#include "engine/device/SignIn.h"
#include "engine/ui/Text.h"
#include "social/SocialNetwork.h"

COMPONENT_FIELDS(GetEmailIfAvailable);

void GetEmailIfAvailable::OnStart() {
    const Ref<Text> label = Get<Text>();
    label->Set("Email is uknown");
    const Keep<SignIn> accounts = OutsideServices::All().Accounts(SocialNetwork::VKONTAKTE);
    if (!accounts->IsSignedIn()) return;
    accounts->Profile().Then(this, [label](const AccountProfile& profile) {
        // The label is tested because the answer may come after it has gone.
        if (label && !profile.email.empty()) label->Set(profile.email);
    });
}
