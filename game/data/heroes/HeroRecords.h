// The server's records of a hero: attributes, counted activities and training.
#pragma once

#include "engine/core/Type.h"

namespace game {

// ActivityType is what a hero may do only so often a day. The server also uses 5 to 9, for strengthening buildings.
enum class ActivityType {
  Oem = 1,  // agent work, counted in seconds
  Treat,
  Train,
  Read,
  HealthHp = 10,
  HealthDefense,
  HealthAttack,
  HealthMoveSpeed,
  HealthStamina,
  OutCout,
  PillType_1,
  PillType_2,
  PillType_3
};
ENUM(ActivityType, Oem, Treat, Train, Read, HealthHp, HealthDefense, HealthAttack, HealthMoveSpeed, HealthStamina,
     OutCout, PillType_1, PillType_2, PillType_3)

enum class TrainType { Train = 1, EatHealthyProducts, EmblemUpdate, Read, WorkLV };
ENUM(TrainType, Train, EatHealthyProducts, EmblemUpdate, Read, WorkLV)

struct PropNet {
  int id = 0;  // a HeroPROP
  float val = 0;
  FIELDS(PropNet, id, val)
};

struct HeroNet {
  std::string heroGUID{};
  int heroID = 0;  // 0: `heroGUID` names the hero
  int badage0 = 0, badage1 = 0, badage2 = 0;
  int posX = 0, posZ = 0;
  int propRadiation = 0, propContribution = 0, propContributionBuild = 0, treated = 0, level = 0;
  std::vector<PropNet> props{};
  FIELDS(HeroNet, heroGUID, heroID, badage0, badage1, badage2, posX, posZ, propRadiation, propContribution,
         propContributionBuild, treated, level, props)
};

struct HeroActivityNet {
  std::string heroGUID{};
  int activityType = 0, accumulated = 0;
  FIELDS(HeroActivityNet, heroGUID, activityType, accumulated)
};

struct TrainItemNet {
  std::string heroGUID{};
  int trainType = 0;
  int trainID = 0;  // the programme, pill, emblem type or book
  int level = 0;    // times trained or eaten, the emblem's or the work level, 1 for a book read to its end
  int exp = 0;      // times read, work experience, a badge's value
  FIELDS(TrainItemNet, heroGUID, trainType, trainID, level, exp)
};

}  // namespace game
