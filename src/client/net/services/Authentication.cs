using System.Net.Http.Headers;
using Orveline.Client.Framework;
using Orveline.Engine;

namespace Orveline.Client;

/// <summary>
/// Asks the real-name service whether an identity number belongs to a name. Both stand in the address of the
/// request, so that is never logged.
/// </summary>
public static class Authentication
{
    private const string Path = "/chinadatapay/1882";

    /// <summary>The scripts get the answer as it comes; after a failure they get none.</summary>
    public static void request(string id, string name)
    {
        if (ServiceSettings.RealNameService is not { Length: > 0 } service)
        {
            Log.Warning("real-name check: no service is set");
            return;
        }

        try
        {
            var address = $"{service}{Path}?idcard={Uri.EscapeDataString(id)}&name={Uri.EscapeDataString(name)}";
            using var question = new HttpRequestMessage(HttpMethod.Post, address) { Content = new ByteArrayContent([]) };
            question.Headers.Authorization = new AuthenticationHeaderValue("APPCODE", ServiceSettings.RealNameCode);
            question.Content.Headers.ContentType = new MediaTypeHeaderValue("application/x-www-form-urlencoded", "UTF-8");

            var answer = HttpRequest.instance.AskPrivately(question);
            GameFacade.instance.dispatch(SDKEvent.REQUEST_AUTHENTICATION_RESULT, new PersonChecked(answer, id), toLua: true);
        }
        catch (Exception error) when (error is HttpRequestException or InvalidOperationException or FormatException or IOException)
        {
            Log.Warning($"real-name check: {error.Message}");
        }
    }
}
