// The gramophone's window: what is playing, and the discs that can be paid for. It counts a disc down even while shut.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/framework/ui/UIPanel.h"
#include "game/net/requests/FacilityRequests.h"

namespace game {

class BuildGramophoneView : public UIPanel {
 public:
  std::shared_ptr<BuildingNet> buildNet;
  bool isPlay = false;  // a paid disc
  int playId = 0;
  float playTimeCache = 0;  // its seconds left
  bool isOpenMusicList = false;
  FIELDS(BuildGramophoneView, buildNet, isPlay, playId, playTimeCache, isOpenMusicList)

  PanelTables Tables() override;
  void OnCreated() override;
  void Activate(const script::Values& args) override;  // the building
  void FillAnew() override;
  void OnFrame() override;

  void InitPanel();
  void ShowMusicList(bool isOpen);  // given how it is, makes it the other
  void PlayPbMusic(int discId, int seconds);
  void PlayFreeMusic();
  void PlayCDCallBack(int discId);

 private:
  void Open(const std::shared_ptr<BuildingNet>& building);
  void ShowPlaying() const;
};

}  // namespace game
