// A patrol route, as designers write it and as a walking NPC keeps it.
#pragma once

#include "game/offline/Names.h"

namespace game::offline {

enum class NpcPatrolType { None, Random, Cycle, Once };
ENUM(NpcPatrolType, None, Random, Cycle, Once)

struct PatrolInfo {
  Ref<Object> patrolPoint{};
  float stayTime = 0;
  FIELDS(PatrolInfo, patrolPoint, stayTime)
};

struct PatrolPointInfo {
  Vec3 patrolPoint{};
  float stayTime = 0;
  FIELDS(PatrolPointInfo, patrolPoint, stayTime)
};

inline bool FollowsPoints(NpcPatrolType kind) {
  return kind == NpcPatrolType::Cycle || kind == NpcPatrolType::Once;
}

// PointsOf reads where the objects stand now, and leaves out missing ones.
inline std::vector<PatrolPointInfo> PointsOf(const std::vector<PatrolInfo>& route) {
  std::vector<PatrolPointInfo> points;
  for (const PatrolInfo& info : route)
    if (info.patrolPoint) points.push_back({info.patrolPoint->Position(), info.stayTime});
  return points;
}

inline std::vector<Vec3> PointsOf(const std::vector<Ref<Object>>& route) {
  std::vector<Vec3> points;
  for (const Ref<Object>& point : route)
    if (point) points.push_back(point->Position());
  return points;
}

// TakeNext takes the first point from the queue. On a cycle the point goes to the end of the queue.
template <class Point>
bool TakeNext(std::vector<Point>& queue, NpcPatrolType kind, Point& next) {
  if (queue.empty()) return false;
  next = queue.front();
  queue.erase(queue.begin());
  if (kind == NpcPatrolType::Cycle) queue.push_back(next);
  return true;
}

}  // namespace game::offline
