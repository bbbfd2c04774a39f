namespace Lampwarden.Game;

public class Skill;
