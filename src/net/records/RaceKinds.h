#pragma once

#include "net/records/ServerRaces.h"

#include <tuple>

/// The records of all kinds of races, for whoever does the same with each.
inline constexpr std::tuple RaceKinds(&ServerRaces::Delivery, &ServerRaces::Tip, &ServerRaces::Mouse,
                                      &ServerRaces::Midnight, &ServerRaces::Picnic);

static_assert(sizeof(ServerRaces) == sizeof(ServerScheduleData<>) + std::tuple_size_v<decltype(RaceKinds)> *
                                                                        sizeof(Maybe<ServerRaceEventData>),
              "RaceKinds lacks a record of ServerRaces");
