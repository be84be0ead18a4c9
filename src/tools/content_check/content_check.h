// Tests all that is authored. Each fault is one error in the log, with its file and line:
//
//   Units/Creature.xml:12: LC_Movement_RVO.m_fMaxSped: unknown field
//   UnitConfig.csv:17: row 111104, _iRank: 12 is not from 1 to 9
//
// It goes from the ground up, and ends at the first floor with faults, since these would show again above: first
// whether each file can be read, then scenes, templates, talks and scripts with all that they name, then the tables,
// and last whether those that are made of others are up to date.
//
// Needs a run with the game's package. Gives the number of faults.
#pragma once

#include <filesystem>

int CheckContent(const std::filesystem::path& kTables);
