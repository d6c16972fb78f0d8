#pragma once

#include "net/records/ServerRaces.h"

#include <tuple>

/// Pointers to the members of ServerRaces, one for each kind of race, for code that treats all kinds alike.
inline constexpr std::tuple RaceKinds(&ServerRaces::Delivery, &ServerRaces::Tip, &ServerRaces::Mouse,
                                      &ServerRaces::Midnight, &ServerRaces::Picnic);

static_assert(sizeof(ServerRaces) == sizeof(ServerScheduleData<>) + std::tuple_size_v<decltype(RaceKinds)> *
                                                                        sizeof(Maybe<ServerRaceEventData>),
              "RaceKinds lacks a record of ServerRaces");
