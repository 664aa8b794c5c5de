/*
 * Keeps one counter effect in the world and repaints it on each show from the board and user data
 * of the player being viewed. The effect is played first, then the heroes off the bench are
 * compared with the user's population, which decides the warning sound and one of three looks. The
 * nested Look finds the pieces of the effect by name and swaps their textures and colours. Hiding
 * stops the effect and also lets the warning sound again.
 */
using System.Globalization;
using System.Numerics;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>The count below the bench while a round is prepared: heroes on it, and how many may be. Blue while there is room, red when there are too many.</summary>
public sealed class PopulationEffectCtrl
{
    // The store lies over the other end of the board.
    private static readonly Vector3 _place = new(-3.5f, 0.3f, -16.1f);
    private static readonly Vector3 _firstDigitPlace = new(1.562f, 0, 0.0726f);
    private static readonly Vector3 _shortPlace = new(1.03f, 0, 0);

    private Effect? _populationEffect;
    /// <summary>
    /// The warning was already given for the present excess; cleared once the player's own count is
    /// within the limit again, or on hide.
    /// </summary>
    private bool _hasPlay;

    private static FightUserDataManager users => Facade.instance.retrieve<CopyProxy>().fightUserDataManager;

    /// <param name="openMoreSound">The player has just put a hero on the board.</param>
    public void show(bool openMoreSound)
    {
        // An effect that was recycled is no longer ours to paint, so a new one is played in that
        // case as well as when there is none.
        if (_populationEffect is not { isRecyle: false }) _populationEffect = EffectManager.instance.play(EEffectId.POPULATION, _place, null, null);
        updateEffect(openMoreSound);
    }

    public void hide()
    {
        _populationEffect?.stop();
        _populationEffect = null;
        _hasPlay = false;
    }

    public void destory() => hide();

    private void updateEffect(bool openMoreSound)
    {
        var data = Facade.instance.retrieve<CopyProxy>().dataManager;
        var uid = data.currentViewUserId ?? "";
        // Without data for the viewed player the counter keeps what it showed last.
        if (data.getCopyDataByUid(uid) is not { } board || users.GetUserDataById(uid) is not { } user) return;

        // Heroes on the bench don't count against the limit.
        var count = board.getFightRoleDatas().Count(role => !BoardCells.isOnBench(role.initGridIndex));
        var limit = (int)user.population;
        var isMine = uid == GameCommon.instance.myUserData.uid;
        // With a limit of 5, the sixth hero sounds once; going back to 5 arms the sound again.
        // Looking at another player's board neither sounds nor changes the flag.
        if (count <= limit && isMine)
        {
            _hasPlay = false;
        }
        else if (count == limit + 1 && openMoreSound && !_hasPlay && isMine)
        {
            _hasPlay = true;
            Facade.instance.dispatch(SoundEvent.PLAY_SOUND, ESoundId.TOO_MANY_HEROES, toLua: true);
        }

        if (_populationEffect?.gameObject is not { } counter) return;
        // With a limit of 5: 4 heroes give 1, 5 give 2, 6 give 3.
        var look = new Look(counter, count < limit ? 1 : count == limit ? 2 : 3);
        look.showCount(count);
        look.showLimit(limit);
        look.colour();
    }

    /// <summary>The pieces of the counter.</summary>
    /// <param name="result">1 with room left, 2 full, 3 too many.</param>
    private readonly struct Look(SceneObject counter, int result)
    {
        // For each result: the particles, and two colours and two strengths of their glow.
        private static readonly (Colour First, Colour Second, Colour Third, float SecondGlow, float ThirdGlow)[] _colours =
        [
            (rgb(54, 92, 183), rgb(41, 92, 181), rgb(45, 66, 224), 86, 78.3f),
            (rgb(48, 48, 48), rgb(122, 217, 217), rgb(178, 178, 178), 59, 10.2f),
            (rgb(142, 35, 35), rgb(191, 38, 28), rgb(241, 47, 31), 27, 20),
        ];

        /// <summary>
        /// Fills from the right: 7 hides number_1 and puts 7 on number_2, while 12 puts 1 and 2 on
        /// them. The head piece shifts for a single digit.
        /// </summary>
        public void showCount(int count)
        {
            var digits = textOf(count);
            var isLong = digits.Length > 1;
            showDigit("number_1", isLong ? digits[0] : null);
            showDigit("number_2", digits[isLong ? 1 : 0]);
            foreach (var kind in new[] { "mask", "effect" })
            {
                if (isLong && find($"number_1_{kind}") is { } first) first.Transform.LocalPosition = _firstDigitPlace;
                if (find($"number_touxiang_{kind}") is { } head) head.Transform.LocalPosition = isLong ? Vector3.Zero : _shortPlace;
            }
        }

        /// <summary>
        /// Fills from the left, unlike the count: a single digit goes on number_4 and number_5 is
        /// hidden.
        /// </summary>
        public void showLimit(int limit)
        {
            var digits = textOf(limit);
            showDigit("number_4", digits[0]);
            showDigit("number_5", digits.Length > 1 ? digits[1] : null);
        }

        public void colour()
        {
            // Results start at 1, the table at 0.
            var (main, second, third, secondGlow, thirdGlow) = _colours[result - 1];
            foreach (var particles in counter.GetAllInChildren<ParticleSystem>(includesInactive: true).Where(particles => particles.Object.Name.Contains("_mask")))
            {
                particles.StartColour = main;
                if (particles.Material is not { } glow) continue;
                glow.SetColour("_NOISE1_2COL", second);
                glow.SetColour("_NOISE3COL", third);
                glow.SetFloat("NOISE1_2INT", secondGlow);
                glow.SetFloat("NOISE03INT", thirdGlow);
            }

            paint("number_touxiang_effect", $"rk_touxiang{result}");
            paint("number_gang_effect", $"rk_gang{result}");
        }

        /// <summary>
        /// Null hides both layers of the digit. The mask's sprite depends on the digit alone, the
        /// effect's on the result too.
        /// </summary>
        private void showDigit(string piece, char? digit)
        {
            find($"{piece}_mask")?.SetActive(digit != null);
            find($"{piece}_effect")?.SetActive(digit != null);
            if (digit == null) return;
            paint($"{piece}_mask", $"renkou_{digit}");
            paint($"{piece}_effect", $"rk_{result}_shuzi{digit}");
        }

        private void paint(string piece, string sprite)
        {
            // A missing piece, material or sprite leaves the old texture in place.
            if (find(piece)?.Get<Renderer>()?.Material is { } surface && AssetsManager.instance.getAssetsByPath(sprite) is Sprite picture)
                surface.SetTexture("_MainTex", SystemTools.SpriteTotexture2D(picture));
        }

        private SceneObject? find(string name) => counter.Child(name);

        private static string textOf(int number) => number.ToString(CultureInfo.InvariantCulture);

        /// <summary>
        /// Turns channels of 0 to 255 into the 0 to 1 that Colour is given elsewhere.
        /// </summary>
        private static Colour rgb(int red, int green, int blue) => new(red / 255f, green / 255f, blue / 255f);
    }
}
