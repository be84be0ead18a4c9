// Hands each finished request to the handler of its address, one in a frame. Before that it loads the sections of the
// player's data that the reply carries. A request that failed, or whose session the server no longer knows, sends the
// client back to logging in. In server mode only.
//
// What does not decode never replaces a good record.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>

struct NW_Task;

class NW_HandlerManager {
public:
  static NW_HandlerManager* Instance();
  void Init();
  void AddTask(std::shared_ptr<NW_Task> kTask) { m_kTaskList.push_back(std::move(kTask)); }
  void Update();
  void ProcessMsg(const NW_Task& kTask);

private:
  using Handler = void (*)(const NW_Task&);
  static bool _process_CheckSessionValidation(const NW_Task& kTask);
  static void _process_DirytAssets(const NW_Task& kTask);
  static void _handler_DebugCommand(const NW_Task& kTask);
  static void _handler_AccountLogin(const NW_Task& kTask);
  static void _handler_SyncServerTime(const NW_Task& kTask);
  static void _handler_GetAllAssets(const NW_Task& kTask);
  static void _handler_nouse(const NW_Task&) {}

  std::map<std::string, Handler> m_kHandlerMap;
  std::deque<std::shared_ptr<NW_Task>> m_kTaskList;
};
