// A second kind of reel, which no screen uses: a long upright list of tiles that rolls to one of them.
#pragma once

#include "core/shared/contents.h"
#include "platform/widgets/label.h"
#include "platform/widgets/visuals.h"
#include "ui/framework/choice_list.h"

class UI_Com_SlotMachine_Tile : public UI_Base {
public:
  void SetData(int iTileIndex, const ContentVector& kContent);
  const ContentVector& Content() const { return m_kTileContent; }

  platform::Ref<platform::Picture> m_kImage_Icon, m_kImage_IconBack;
  platform::Ref<platform::Label> m_kText_TileIndex;
  BOOST_DESCRIBE_CLASS(UI_Com_SlotMachine_Tile, (UI_Base), (m_kImage_Icon, m_kImage_IconBack, m_kText_TileIndex), (),
                       ())

private:
  ContentVector m_kTileContent;
};

class UI_Com_SlotMachine_Row : public UI_Base {
public:
  void Init() {}
  void UnInit();
  void SetData(const ContentList& kContents);                    // ten shuffled copies
  float StartRoll(const ContentVector& kContent, float fDelay);  // gives the time that it adds; 0: no tile shows that
  void OnAddNewScrollRectItem(UI_Com_SlotMachine_Tile& kTile, int iIndex) {
    kTile.SetData(iIndex, m_kTilesDataList[iIndex]);
  }
  void created() override;

  platform::Ref<UI_LoopScrollRect> m_kLoopRect_Tiles;
  platform::Ref<platform::WidgetRect> m_kNode_TilesRoot;
  BOOST_DESCRIBE_CLASS(UI_Com_SlotMachine_Row, (UI_Base), (m_kLoopRect_Tiles, m_kNode_TilesRoot), (), ())

private:
  const UI_Com_SlotMachine_Tile* _findTile(const ContentVector& kContent) const;

  ContentList m_kTilesDataList;
  UI_ChoiceList m_kList;  // of indices
};
