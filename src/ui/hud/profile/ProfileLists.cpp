/*
 * Registers the two list components, without fields of their own.
 */
#include "ui/hud/profile/ProfileLists.h"

COMPONENT_FIELDS(ProfileItemsList);
COMPONENT_FIELDS(UserAvatarsList);
