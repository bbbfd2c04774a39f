using System.Numerics;

namespace Lampwarden.Game;

public static class UnitManager;

// Goes with this file when the real members arrive.
static class PendingUnitMembers
{
    extension(Unit unit)
    {
        public UnitState state => UnitState.Borning;
        public bool isAlive => false;
        public bool isAssemblyUnit => unit is AssembleUnit;
        public Vector2 position => default;
        public SkillList skillList => null;
        public BuffList buffList => null;
        public Model model => null;
    }

    extension(Model model)
    {
        public Effect CreateEffect(InfoEffect info) => null;
        public Effect PlayEffect(string name) => null;
        public void StopEffect(string name) { }
        public Effect UseEffect(InfoUseEffect use, Action onExec) => null;
        public void UseAnim(string name, Action onExec) { }
        public void UseAnimStop(string name) { }
    }
}
