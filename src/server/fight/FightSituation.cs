/*
 * Keeps a running picture of a fight: the fighters still alive, each with cell, health, mana,
 * shield and buffs, and whether the rage has begun. The constructor fills it from the fighters at
 * the start; after that See must get the messages in the order of the fight and alters the picture
 * in place. Living shows the same dictionary that See works on, so who holds it sees later changes
 * too.
 */
using Google.Protobuf;
using Protobuf;

namespace Orveline.Server.Fights;

/// <summary>
/// How a fight stands for who has seen its messages so far. Whoever comes back in the middle is shown this, and goes on
/// from there.
/// </summary>
public sealed class FightSituation
{
    private readonly Dictionary<uint, Standing> _living = [];

    public FightSituation(IEnumerable<FighterInfo> fighters)
    {
        // Mana and shield begin at 0 and the buffs empty. Add throws when two fighters have the
        // same id.
        foreach (var fighter in fighters) _living.Add(fighter.Id, new Standing { Cell = fighter.Cell, Health = fighter.Health });
    }

    public IReadOnlyDictionary<uint, Standing> Living => _living;

    /// <summary>Every blow counts twice.</summary>
    public bool IsRaging { get; private set; }

    public void See(IMessage message)
    {
        // Who moves, uses a skill or gets a buff must still be living, since the indexer throws
        // for an unknown id. A hurt or a shield for somebody already gone is passed over.
        switch (message)
        {
            case Move move:
                _living[move.RoleId].Cell = (int)move.GridId;
                break;
            case UseSkill skill:
                _living[skill.AttackerId].Mana = skill.AttackerMp;
                Place(skill.AttackerId, skill.TargetCol, skill.TargetRow);
                break;
            case RoleHurt hurt:
                foreach (var hurter in hurt.Hurters)
                {
                    if (!_living.TryGetValue(hurter.RoleId, out var hero)) continue;
                    (hero.Health, hero.Mana) = ((int)hurter.Hp, (int)hurter.Mp);
                    Place(hurter.RoleId, hurter.Col, hurter.Row);
                }

                break;
            case Shield shield:
                if (_living.TryGetValue(shield.RoleId, out var shielded)) shielded.Shield = shield.PhysicalMagicValue;
                break;
            case BattleBuff_ChangeRes change:
                // The sign tells what happens: 7 adds buff 7, -7 removes it. Being a set, it holds
                // a buff once, however often it is added.
                foreach (var info in change.ListUserBuff)
                foreach (var buff in info.ListBuffID)
                    if (buff > 0) _living[info.RoleID].Buffs.Add(buff);
                    else _living[info.RoleID].Buffs.Remove(-buff);
                break;
            case BattleTriggerExecute_Res:
                IsRaging = true;
                break;
            case RoleDeath death:
                _living.Remove(death.RoleId);
                break;
        }
    }

    /// <summary>Below 0 it stays.</summary>
    private void Place(uint id, int column, int row)
    {
        // Eight cells make a row: column 3 in row 2 is cell 3 + 8 * 2 = 19.
        if (column >= 0) _living[id].Cell = column + 8 * row;
    }

    public sealed class Standing
    {
        public int Cell { get; internal set; }
        public int Health { get; internal set; }
        public int Mana { get; internal set; }
        public int Shield { get; internal set; }
        public SortedSet<int> Buffs { get; } = [];
    }
}
